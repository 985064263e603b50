import type { Disposable } from "../kit/disposable.ts";
import { pause } from "../kit/pause.ts";

/** What the app hears of the page in a web view. An origin is vouched for by the browser. */
export interface WebViewHost {
  /** Whether the pages of an origin may say as much as they like. */
  isTrusted(origin: string): boolean;
  onLoadStart(): void;
  /** A page that hasn't introduced itself may be one that refuses to be shown here: nobody can tell. */
  onLoaded(hasIntroducedItself: boolean): void;
  onLoadError(): void;
  /** The page is at this address now. */
  onPlace(place: WebPlace): void;
  /** The page has written to one of the app's channels. */
  onMessage(channel: string, text: string, origin: string): void;
  /** The page wants to go to an address that belongs to another app. */
  onOtherApp(address: string, origin: string): void;
}

export interface WebPlace {
  address: string;
  title: string;
  canGoBack: boolean;
}

export type WebContent =
  | {
      address: string;
      /** The page may download, and ask the user for the camera, the microphone and the place where he is. */
      isOwn: boolean;
      /** It may ask with the browser's own dialogs, which keep the user where he is for as long as it likes. */
      hasDialogs: boolean;
    }
  | { html: string };

/** Of a page that says nothing, after one that did. */
const unknownPlace: WebPlace = { address: "about:blank", title: "", canGoBack: true };

const patienceMs = 20_000;
const introductionMs = 300;

const rights = "allow-scripts allow-forms allow-popups allow-popups-to-escape-sandbox";

/**
 * Shows a page of the web inside the app. A browser lets an app see nothing of what it frames: a page speaks up by
 * itself, through the file `web_bridge.js` that it loads.
 */
export class WebView implements Disposable {
  private frame: HTMLIFrameElement | undefined;
  private content: WebContent = { html: "" };
  private hasIntroducedItself = false;
  /** Where the page is, as far as anybody knows; empty for HTML and what follows after it. */
  private address = "";
  /** Names the page that has introduced itself, as long as it is there. */
  private page: string | undefined;
  private givingUp: ReturnType<typeof setTimeout> | undefined;
  private messages = 0;
  private countedFrom = 0;

  constructor(
    private readonly room: HTMLElement,
    private readonly host: WebViewHost,
  ) {
    addEventListener("message", this.hear);
    addEventListener("blur", this.guardKeyboard);
  }

  /** Another page, a dialog or another tab is before the user: he can't have touched anything here. */
  get isOutOfReach(): boolean {
    return this.room.closest("[inert], [data-state]:not([data-state=top])") !== null;
  }

  /** Only addresses that begin with http have a page. */
  open(content: WebContent): void {
    this.content = content;
    this.page = undefined;
    this.address = "html" in content ? "" : content.address;
    this.startLoad();
    const frame = document.createElement("iframe");
    frame.ariaLabel = "网页";
    frame.referrerPolicy = "strict-origin";
    if ("html" in content) {
      frame.setAttribute("sandbox", `${rights} allow-modals`);
      frame.src = "/inline_page.html";
    } else {
      const downloads = content.isOwn ? " allow-downloads" : "";
      const dialogs = content.hasDialogs ? " allow-modals" : "";
      frame.setAttribute("sandbox", `${rights} allow-same-origin${downloads}${dialogs}`);
      if (content.isOwn) frame.allow = "camera; microphone; geolocation";
      frame.src = content.address;
    }
    frame.onload = () => this.finishLoad();
    this.frame = frame;
    this.room.replaceChildren(frame);
  }

  /** Calls the page's function `appSetJs`, if the page is still of this origin. */
  call(text: string, origin: string): void {
    this.frame?.contentWindow?.postMessage({ kind: "call", text }, origin);
  }

  dispose(): void {
    removeEventListener("message", this.hear);
    removeEventListener("blur", this.guardKeyboard);
    clearTimeout(this.givingUp);
    this.frame?.remove();
    this.frame = undefined;
  }

  private startLoad(): void {
    this.hasIntroducedItself = false;
    clearTimeout(this.givingUp);
    this.givingUp = setTimeout(() => this.stopWaiting(), patienceMs);
    this.host.onLoadStart();
  }

  /** A page that is there may still wait for a picture. */
  private stopWaiting(): void {
    if (this.hasIntroducedItself) this.host.onLoaded(true);
    else this.host.onLoadError();
  }

  /** A frame says that it has loaded also when there was nothing to load. */
  private async finishLoad(): Promise<void> {
    const { frame } = this;
    clearTimeout(this.givingUp);
    const isThere =
      this.hasIntroducedItself || "html" in this.content || (await isReachable(this.content.address));
    if (!this.hasIntroducedItself) await pause(introductionMs);
    if (frame !== this.frame) return;
    if (this.page && !this.hasIntroducedItself) this.lose();
    if (isThere || this.hasIntroducedItself)
      this.host.onLoaded(this.hasIntroducedItself || "html" in this.content);
    else this.host.onLoadError();
  }

  private readonly hear = ({ source, origin, data, timeStamp }: MessageEvent): void => {
    // A page that leaves for another site is gone when its farewell arrives.
    if (source === null && data?.kind === "leaving" && this.page && data.page === this.page) this.lose();
    if (!this.frame || source !== this.frame.contentWindow) return;
    const isStranger = !this.host.isTrusted(origin);
    if (isStranger && this.countMessage(timeStamp, data?.kind ? 5 : 1) > mostMessages) this.throwOut();
    if (!this.frame || !data?.kind || (isStranger && !isShort(data))) return;
    if (data.kind === "blank") this.fillIn(origin);
    if (data.kind === "place" && isPlace(data) && this.isAt(data.address, origin)) this.introduce(data);
    if (data.kind === "leaving") this.startLoad();
    if (data.kind === "message") this.host.onMessage(String(data.channel), String(data.text), origin);
    if (data.kind === "other_app") this.host.onOtherApp(String(data.address), origin);
  };

  /** A browser lets a page take the focus although it can't even be seen: a stranger's would get what is typed above it. */
  private readonly guardKeyboard = (): void => {
    if (!this.frame || document.activeElement !== this.frame || !this.isOutOfReach) return;
    const isStranger = this.address !== "" && !this.host.isTrusted(new URL(this.address).origin);
    const canType = document.querySelector("[data-state=top] :is(input, textarea)") !== null;
    if (isStranger && canType) this.throwOut();
  };

  /**
   * Gives how many have come of late, with this one. Messages that aren't meant for the app weigh less: some pages send one
   * with every frame.
   */
  private countMessage(now: number, weight: number): number {
    if (now - this.countedFrom > countedMs) {
      this.countedFrom = now;
      this.messages = 0;
    }
    this.messages += weight;
    return this.messages;
  }

  private throwOut(): void {
    clearTimeout(this.givingUp);
    this.frame?.remove();
    this.frame = undefined;
    this.host.onLoadError();
  }

  /** Once: the next page in this frame may be anybody's. */
  private fillIn(origin: string): void {
    if (!("html" in this.content) || origin !== "null" || this.hasIntroducedItself) return;
    this.hasIntroducedItself = true;
    this.frame!.contentWindow!.postMessage({ html: this.content.html }, "*");
  }

  private introduce(place: WebPlace & { page?: string }): void {
    this.hasIntroducedItself = true;
    this.page = place.page;
    this.arrive(place);
  }

  /** Somebody else is there now, who may say nothing. */
  private lose(): void {
    this.hasIntroducedItself = false;
    this.page = undefined;
    this.arrive(unknownPlace);
  }

  private arrive(place: WebPlace): void {
    if ("address" in this.content) this.address = place.address;
    this.host.onPlace(place);
  }

  /** What follows after inline HTML, such as the page of a bank, has no origin either; any other page could do without. */
  private isAt(address: string, origin: string): boolean {
    if (origin === "null") return "html" in this.content && URL.canParse(address);
    return URL.canParse(address) && new URL(address).origin === origin;
  }
}

/** Long messages keep the app busy, and so do more than this many within this time. */
const longestText = 10_000;
const mostMessages = 1_000;
const countedMs = 10_000;

const isShort = (message: unknown): boolean =>
  Object.values(message ?? {}).every(
    (value) => typeof value === "boolean" || (typeof value === "string" && value.length <= longestText),
  );

const isPlace = ({ address, title, canGoBack }: Record<keyof WebPlace, unknown>): boolean =>
  typeof address === "string" && typeof title === "string" && typeof canGoBack === "boolean";

/** Whether anybody answers there; what he says stays hidden. */
const isReachable = (address: string): Promise<boolean> =>
  fetch(address, {
    method: "HEAD",
    mode: "no-cors",
    credentials: "omit",
    signal: AbortSignal.timeout(patienceMs),
  }).then(
    () => true,
    () => false,
  );
