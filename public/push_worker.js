/*
 * Takes what the server pushes: whoever sees the app is told there, everybody else by a notification, and a tap on that
 * leads to what it is about.
 */
/** The app's own: a web page that it shows inside counts as a window, too, and understands nothing. */
async function windows() {
  const open = await clients.matchAll({ type: "window", includeUncontrolled: true });
  return open.filter(({ frameType }) => frameType !== "nested");
}

async function take(push) {
  const seen = (await windows()).find(({ visibilityState }) => visibilityState === "visible");
  if (seen) return seen.postMessage({ kind: "push", push });
  const { title, summary, traceId } = push;
  const look = { body: summary, icon: "/icon_192.png", tag: String(traceId ?? ""), data: push };
  await registration.showNotification(title || "赛澜汇", look);
}

/** The app reads the push from its address, also when the notification has to start it. */
async function open(push) {
  const link = `#push?payload=${encodeURIComponent(JSON.stringify(push))}`;
  const [app] = await windows();
  if (!app) return clients.openWindow(`/${link}`);
  app.postMessage({ kind: "open", link });
  await app.focus();
}

addEventListener("install", () => skipWaiting());
addEventListener("push", (event) => event.waitUntil(take(event.data.json())));
addEventListener("message", (event) => event.waitUntil(take(event.data)));
addEventListener("notificationclick", (event) => {
  event.notification.close();
  event.waitUntil(open(event.notification.data));
});
