/*
 * For the operator's web pages. A page that loads this file from the app's own address and is open inside the app gets
 * the two objects through which it talks to it, and hears the answers in its function `appSetJs`:
 *
 *   <script src="https://…/web_bridge.js"></script>
 *   jsSetApp.postMessage('{"type":1}')
 */
(() => {
  const app = new URL(document.currentScript.src).origin;
  if (window.parent === window) return; // open in a browser
  const tell = (message) => window.parent.postMessage(message, app);

  for (const channel of ["jsSetApp", "WEB_SLH"])
    window[channel] = { postMessage: (text) => tell({ kind: "message", channel, text: String(text) }) };
  addEventListener("message", ({ source, origin, data }) => {
    if (source === window.parent && origin === app && data.kind === "call") window.appSetJs?.(data.text);
  });

  const page = String(performance.timeOrigin); // tells it from the pages before and after it
  // The app can't see where a page goes unless the page says so.
  const tellPlace = () =>
    tell({
      kind: "place",
      page,
      address: location.href,
      title: document.title,
      canGoBack: window.navigation?.canGoBack ?? history.length > 1,
    });
  tellPlace();
  addEventListener("DOMContentLoaded", () => {
    tellPlace();
    new MutationObserver(tellPlace).observe(document.head, { childList: true, subtree: true });
  });
  addEventListener("hashchange", tellPlace);
  addEventListener("pageshow", ({ persisted }) => persisted && tellPlace());
  addEventListener("pagehide", () => tell({ kind: "leaving", page }));

  // Addresses of other apps would go nowhere from here.
  const leaveFor = (event, address) => {
    if (/^(https?|about|blob|data|javascript):/i.test(address)) return;
    event.preventDefault();
    tell({ kind: "other_app", address });
  };
  addEventListener("click", (event) => {
    const link = event.target.closest?.("a[href]");
    if (link) leaveFor(event, link.href);
  });
  window.navigation?.addEventListener("navigate", (event) => leaveFor(event, event.destination.url));
  window.navigation?.addEventListener("currententrychange", tellPlace);
})();
