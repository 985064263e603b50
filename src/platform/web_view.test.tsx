/*
 * Plays both sides of a `WebView`: above it a host made of spies, below it a frame that loads
 * nothing, whose messages and load events the tests send by hand. `open` makes the view and
 * catches its frame, then `say` speaks as the page and `finishLoad` lets the load end. The clock
 * is faked before a view is made, so its waits pass only when a test moves the time. Results are
 * read from the host's spies, from `sent` and from the frame's attributes.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { type WebContent, WebView, type WebViewHost } from "./web_view.ts";

const host = {
  isTrusted: vi.fn(() => false),
  onLoadStart: vi.fn(),
  onLoaded: vi.fn(),
  onLoadError: vi.fn(),
  onPlace: vi.fn(),
  onMessage: vi.fn(),
  onOtherApp: vi.fn(),
} satisfies WebViewHost;

let view: WebView;
let frame: HTMLIFrameElement;
/** What the page in the frame was sent. */
const sent = vi.fn();
const page = { postMessage: sent };

beforeEach(() => {
  vi.useFakeTimers();
  // Any answer counts as a page that is there, even an empty one.
  vi.stubGlobal("fetch", async () => new Response());
  for (const listener of Object.values(host)) listener.mockReset();
  sent.mockReset();
});

afterEach(() => {
  view.dispose();
  vi.unstubAllGlobals();
});

function open(content: WebContent) {
  // A frame that stands nowhere loads nothing.
  const room = { replaceChildren: (child: HTMLIFrameElement) => (frame = child) } as unknown as HTMLElement;
  view = new WebView(room, host);
  view.open(content);
  // The view compares a message's source with its frame's window, so `page` has to stand there
  // before the first `say`.
  Object.defineProperty(frame, "contentWindow", { value: page });
}

const say = (data: object, origin = "https://own.com", source: unknown = page) =>
  dispatchEvent(Object.assign(new Event("message"), { data, origin, source }));

const finishLoad = () => {
  frame.dispatchEvent(new Event("load"));
  // A page that hasn't spoken by its load event gets 300 ms more, which this outlasts.
  return vi.advanceTimersByTimeAsync(1_000);
};

const address = { address: "https://own.com/x", isOwn: false, hasDialogs: false };
const place = { kind: "place", address: "https://own.com/y", title: "", canGoBack: false };

test("only the page in the frame is heard, and it can't say that it is somebody else's", () => {
  open(address);
  const message = { kind: "message", channel: "jsSetApp", text: "{}" };
  say(message, "https://own.com", window);
  // It comes from own.com, so an address at another origin isn't believed.
  say({ ...place, address: "https://another.com" });
  say({ ...place, title: 5 });
  // A blank page is filled only where HTML was opened; here it was an address.
  say({ kind: "blank" }, "null");
  expect([host.onMessage, host.onPlace, sent].map(({ mock }) => mock.calls.length)).toEqual([0, 0, 0]);
  say(message);
  say(place);
  expect(host.onMessage).toHaveBeenCalledWith("jsSetApp", "{}", "https://own.com");
  expect(host.onPlace).toHaveBeenCalledOnce();
});

test("a page that isn't the app's own says little, downloads nothing, and holds nobody up", () => {
  open(address);
  expect(frame.getAttribute("sandbox")).not.toMatch(/allow-(downloads|modals)/);
  const message = { kind: "message", channel: "jsSetApp", text: "x".repeat(10_001) };
  say(message);
  expect(host.onMessage).not.toHaveBeenCalled();
  host.isTrusted.mockReturnValue(true);
  say(message);
  expect(host.onMessage).toHaveBeenCalledOnce();
  host.isTrusted.mockReturnValue(false);
  // Each weighs 5 and the long one from the stranger has counted already, so the 200th brings the
  // sum to 1,005, past 1,000, and the frame goes.
  for (let count = 0; count < 1_000; count++) say({ ...message, text: "x" });
  expect(host.onMessage.mock.calls.length).toBeLessThan(1_000);
  expect(host.onLoadError).toHaveBeenCalledOnce(); // it is thrown out
});

test("a page that follows another one isn't taken for it", async () => {
  open(address);
  say({ ...place, page: "1" });
  await finishLoad();
  expect(host.onPlace).toHaveBeenCalledOnce();
  // There is no source left to compare: the name "1" alone ties the farewell to the page that
  // introduced itself.
  say({ kind: "leaving", page: "1" }, "https://own.com", null); // the browser has taken it away already
  say({ ...place, page: "2" }, "null"); // whoever gives up his origin could claim any address
  expect(host.onPlace.mock.calls.slice(1)).toEqual([[expect.objectContaining({ address: "about:blank" })]]);
  await finishLoad();
  expect(host.onLoaded).toHaveBeenLastCalledWith(false);
});

test("a page that is there, one that says nothing, and one that isn't", async () => {
  open(address);
  say(place);
  await finishLoad();
  expect(host.onLoaded).toHaveBeenLastCalledWith(true);
  open(address);
  await finishLoad();
  expect(host.onLoaded).toHaveBeenLastCalledWith(false);
  vi.stubGlobal("fetch", () => Promise.reject(new TypeError("Failed to fetch")));
  open(address);
  await finishLoad();
  expect(host.onLoadError).toHaveBeenCalledOnce();
  open(address);
  // No load event comes this time: after 20 s of silence the view gives up.
  await vi.advanceTimersByTimeAsync(20_000);
  expect(host.onLoadError).toHaveBeenCalledTimes(2);
  open(address);
  say(place);
  await vi.advanceTimersByTimeAsync(20_000); // a picture on the page doesn't come
  expect([host.onLoadError, host.onLoaded].map(({ mock }) => mock.calls.length)).toEqual([2, 3]);
});

test("HTML goes into a frame without an origin, once", () => {
  open({ html: "<form>" });
  expect([frame.src, frame.getAttribute("sandbox")]).toEqual([
    expect.stringContaining("/inline_page.html"),
    expect.not.stringContaining("allow-same-origin"),
  ]);
  // A frame without an origin reports the text "null", and the HTML is given to no other.
  say({ kind: "blank" }, "https://bank.com");
  expect(sent).not.toHaveBeenCalled();
  say({ kind: "blank" }, "null");
  say({ kind: "blank" }, "null");
  expect(sent).toHaveBeenCalledExactlyOnceWith({ html: "<form>" }, "*");
});
