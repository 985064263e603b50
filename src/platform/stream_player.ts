import type Hls from "hls.js/light";
import type { Disposable } from "../kit/disposable.ts";
import { Emitter } from "../kit/emitter.ts";

/**
 * "playing": the picture runs, for the first time or again; "waiting": it stands still; "ended": the stream is over;
 * "failed": it can't be played; "paused": the user or the phone has ordered it, as when headphones are pulled out;
 * "gone": it stands still, and can no longer be had at its address.
 */
export type StreamEvent = "playing" | "waiting" | "ended" | "failed" | "paused" | "gone";

/** What plays one live stream at a time, and shows it wherever `element` is put. */
export interface StreamPicture extends Disposable {
  readonly element: HTMLElement;
  readonly events: Emitter<StreamEvent>;
  readonly volume: Emitter;
  isMuted: boolean;
  /** The browser may pause what isn't seen. */
  readonly isPaused: boolean;
  /** Told whether the phone's own small window shows it. */
  readonly systemWindow: Emitter<boolean>;
  showIn(place: HTMLElement): void;
  open(address: string): void;
  /** Plays on what the browser has paused because it wasn't seen. */
  resume(): void;
  close(): void;
  openSystemWindow(): void;
  closeSystemWindow(): void;
  /** Whether a stream that stood still or ended has anything new at `address`; true when nobody can tell. */
  hasNews(address: string): Promise<boolean>;
}

const streamType = "application/vnd.apple.mpegurl";
/** Not every browser says so when a stream runs dry. */
const standstillMs = 1_500;
const playlistPatienceMs = 5_000;
const goneStatus = [404, 410];
/** A browser may pause what goes out of sight a little earlier than it says that it does. */
const outOfSightMs = 300;

/** Fetches what a browser lacks for streams, for whoever will play one but has yet to learn its address. */
export function prepareStreams(): void {
  if (!document.createElement("video").canPlayType(streamType)) import("hls.js/light").catch(() => {});
}

export class StreamPlayer implements StreamPicture {
  readonly element = document.createElement("div");
  readonly events = new Emitter<StreamEvent>();
  /** The sound went on or off: a browser may turn it off by itself. */
  readonly volume = new Emitter();

  readonly systemWindow = new Emitter<boolean>();

  private readonly video: HTMLVideoElement;
  /** Keeps the last picture of a stream until that of the next one is there. */
  private readonly still = document.createElement("canvas");
  private readonly listening = new AbortController();
  private opening = 0;
  /** Before the user has touched the page, a browser plays only without sound. */
  private isSilenced = false;
  private hls: Hls | undefined;
  private isRunning = false;
  private hasPicture = false;
  /** It has ended or failed. */
  private isOver = false;
  /** By the user or the phone. */
  private isHeld = false;
  private address = "";
  /** What the stream offered when it stopped. */
  private lastPlaylist: Promise<string | null> | undefined;
  private standstill: ReturnType<typeof setTimeout> | undefined;
  /** A pause of which it will soon be known whether somebody has ordered it. */
  private pausing: ReturnType<typeof setTimeout> | undefined;

  /** "audio" plays only the sound, and a phone lets it go on when the app isn't seen. */
  constructor(kind: "video" | "audio" = "video") {
    // What they have in common is all that a stream without a picture needs.
    this.video = document.createElement(kind) as HTMLVideoElement;
    const { video, still } = this;
    this.element.style.cssText = "position: relative; width: 100%; height: 100%; overflow: hidden";
    for (const layer of [still, video])
      layer.style.cssText =
        "position: absolute; inset: 0; width: 100%; height: 100%; object-fit: var(--picture_fit, contain)";
    this.element.append(still, video);
    video.playsInline = true;
    video.disableRemotePlayback = true;
    this.listen("playing", () => this.run());
    this.listen("timeupdate", () => this.run());
    this.listen("waiting", () => this.stand());
    this.listen("pause", () => {
      this.forgetPause();
      if (this.isPerceived) this.pausing = setTimeout(() => this.hold(), outOfSightMs);
    });
    document.addEventListener("visibilitychange", () => this.forgetPause(), {
      signal: this.listening.signal,
    });
    this.listen("ended", () => this.end("ended"));
    this.listen("error", () => video.hasAttribute("src") && this.end("failed"));
    this.listen("volumechange", () => this.volume.emit());
    this.listen("enterpictureinpicture", () => this.systemWindow.emit(true));
    this.listen("leavepictureinpicture", () => this.systemWindow.emit(false));
    // What has an end is no longer live: its last seconds are not shown once more.
    this.listen("loadedmetadata", () => {
      if (Number.isFinite(video.duration)) this.end("ended");
    });
  }

  get isMuted(): boolean {
    return this.video.muted;
  }

  set isMuted(isMuted: boolean) {
    this.isSilenced = false;
    this.video.muted = isMuted;
  }

  showIn(place: HTMLElement): void {
    place.append(this.element);
    this.resume(); // a move may have paused it
  }

  open(address: string): void {
    this.keepStill();
    this.unload();
    this.address = address;
    void this.load(address, this.opening);
  }

  get isPaused(): boolean {
    return this.video.paused;
  }

  resume(): void {
    const isHeld = this.isHeld || this.pausing !== undefined;
    if (this.address !== "" && !this.isOver && !isHeld && this.video.paused) void this.play();
  }

  close(): void {
    this.unload();
    this.still.width = 0;
  }

  openSystemWindow(): void {
    this.video.requestPictureInPicture?.().catch(() => {}); // the user may have forbidden it
  }

  closeSystemWindow(): void {
    if (document.pictureInPictureElement === this.video) void document.exitPictureInPicture();
  }

  async hasNews(address: string): Promise<boolean> {
    const [before, now] = await Promise.all([this.lastPlaylist, readPlaylist(address)]);
    const listsSegments = now?.includes("#EXTINF");
    return !listsSegments || now !== before;
  }

  dispose(): void {
    this.close();
    this.listening.abort();
    this.element.remove();
  }

  private async load(address: string, opening: number): Promise<void> {
    const { video } = this;
    video.requestVideoFrameCallback?.(() => {
      if (opening !== this.opening) return;
      this.hasPicture = true;
      this.run();
    });
    if (video.canPlayType(streamType)) video.src = address;
    else {
      const Hls = await import("hls.js/light").then(
        (file) => file.default,
        () => null, // its file didn't come
      );
      if (opening !== this.opening) return;
      if (!Hls?.isSupported()) return this.end("failed");
      this.hls = new Hls({ liveDurationInfinity: true, enableWorker: false });
      this.hls.on(Hls.Events.ERROR, (_, { fatal }) => fatal && this.end("failed"));
      this.hls.loadSource(address);
      this.hls.attachMedia(video);
    }
    await this.play();
  }

  private async play(): Promise<void> {
    if (this.isSilenced) this.isMuted = false; // the user may have touched the page since
    try {
      await this.video.play();
    } catch (error) {
      if ((error as DOMException).name !== "NotAllowedError" || this.video.muted) return;
      this.video.muted = true;
      this.isSilenced = true;
      await this.video.play().catch(() => {}); // the stream tells how it does
    }
  }

  private unload(): void {
    this.opening++;
    this.address = "";
    this.isRunning = false;
    this.isOver = false;
    this.isHeld = false;
    this.hasPicture = false;
    clearTimeout(this.standstill);
    this.forgetPause();
    this.hls?.destroy();
    this.hls = undefined;
    if (!this.video.hasAttribute("src")) return;
    this.video.removeAttribute("src");
    this.video.load();
  }

  private keepStill(): void {
    const { video, still } = this;
    if (!video.videoWidth || video.readyState < video.HAVE_CURRENT_DATA) return;
    still.width = video.videoWidth;
    still.height = video.videoHeight;
    still.getContext("2d")?.drawImage(video, 0, 0);
  }

  /** Sound may come before the first picture. Nobody draws one for an app that isn't seen. */
  private get canTellPicture(): boolean {
    return "requestVideoFrameCallback" in this.video && !document.hidden;
  }

  private run(): void {
    const { video } = this;
    if (this.isOver || video.paused || video.readyState < video.HAVE_FUTURE_DATA) return;
    if (!this.hasPicture && this.canTellPicture) return;
    clearTimeout(this.standstill);
    this.standstill = setTimeout(() => this.stand(), standstillMs);
    if (this.isRunning) return;
    this.isRunning = true;
    this.isHeld = false;
    this.events.emit("playing");
  }

  /** Whether a pause can't have come from being out of sight. */
  private get isPerceived(): boolean {
    if (this.video.localName === "audio" || document.pictureInPictureElement === this.video) return true;
    return this.element.isConnected && !document.hidden;
  }

  /** Nothing here pauses a stream that goes on: somebody else has. */
  private hold(): void {
    this.pausing = undefined;
    if (this.address === "" || this.isOver || !this.video.paused || !this.isPerceived) return;
    this.isHeld = true;
    this.halt();
    this.events.emit("paused");
  }

  private forgetPause(): void {
    clearTimeout(this.pausing);
    this.pausing = undefined;
  }

  private stand(): void {
    if (!this.isRunning) return; // it has yet to begin
    this.halt();
    this.lastPlaylist = readPlaylist(this.address);
    this.events.emit("waiting");
    void this.tellIfGone();
  }

  private end(event: "ended" | "failed"): void {
    if (this.isOver) return;
    this.isOver = true;
    this.halt();
    this.lastPlaylist = event === "ended" ? readPlaylist(this.address) : undefined;
    this.video.pause();
    this.events.emit(event);
  }

  private async tellIfGone(): Promise<void> {
    const { opening } = this;
    const playlist = await this.lastPlaylist;
    if (playlist === null && opening === this.opening && !this.isRunning) this.events.emit("gone");
  }

  private halt(): void {
    clearTimeout(this.standstill);
    this.isRunning = false;
  }

  private listen(event: keyof HTMLVideoElementEventMap, act: () => void): void {
    this.video.addEventListener(event, act, { signal: this.listening.signal });
  }
}

/** Empty when it can't be read, null when there is none any more. */
const readPlaylist = (address: string): Promise<string | null> =>
  fetch(address, { credentials: "omit", signal: AbortSignal.timeout(playlistPatienceMs) })
    .then((response) => (goneStatus.includes(response.status) ? null : response.ok ? response.text() : ""))
    .catch(() => "");
