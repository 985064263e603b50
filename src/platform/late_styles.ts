/**
 * In Safari a style sheet that has come waits for all others that are on their way, unless their list changes: on a slow line
 * a page would be bare text for as long. Chromium says of an empty one, and of what is none, that it has come: nobody would
 * ask for it again.
 */
export function showStylesAsTheyCome(): void {
  const changeList = () => document.head.appendChild(document.createElement("style")).remove();
  changeList();
  const onLoad = (event: Event) => {
    const { target } = event;
    if (!(target instanceof HTMLLinkElement && target.rel === "stylesheet")) return;
    changeList();
    if (target.sheet?.cssRules.length) return;
    event.stopPropagation();
    target.dispatchEvent(new Event("error"));
  };
  document.addEventListener("load", onLoad, { capture: true }); // before whoever draws with it
}
