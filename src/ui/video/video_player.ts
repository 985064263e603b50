import { stopAllLivePlayback } from "../../core/live_playback.ts";
import { Controller } from "../../kit/controller.ts";

export type VideoState = "paused" | "playing" | "ended" | "failed";

const changes = [
  "play",
  "playing",
  "waiting",
  "pause",
  "ended",
  "error",
  "timeupdate",
  "progress",
  "seeking",
  "seeked",
  "loadeddata",
  "durationchange",
  "resize",
];

/** A video with an end, shown wherever `element` is put. What is live is a `RecoveringStream` instead. */
export class VideoPlayer extends Controller {
  readonly element = document.createElement("video");

  constructor(
    private readonly address: string,
    /** A picture to be shown until it plays. */
    private readonly cover = "",
  ) {
    super();
  }

  override onInit(): void {
    const { element } = this;
    element.playsInline = true;
    element.preload = "auto";
    if (this.cover !== "") element.poster = this.cover;
    element.src = this.address;
    for (const change of changes) element.addEventListener(change, this.follow);
  }

  override onClose(): void {
    const { element } = this;
    for (const change of changes) element.removeEventListener(change, this.follow);
    element.pause();
    element.removeAttribute("src"); // a browser has few decoders, and gives this one back only so
    element.load();
    element.remove();
  }

  get state(): VideoState {
    const { error, ended, paused } = this.element;
    if (error) return "failed";
    if (ended) return "ended";
    return paused ? "paused" : "playing";
  }

  /** It would play if it had what comes next. */
  get isWaiting(): boolean {
    const { readyState, HAVE_FUTURE_DATA } = this.element;
    return this.state === "playing" && readyState < HAVE_FUTURE_DATA;
  }

  /** It has a picture of its own to show. */
  get hasPicture(): boolean {
    return this.element.readyState >= this.element.HAVE_CURRENT_DATA;
  }

  /** Null as long as nobody knows. */
  get isUpright(): boolean | null {
    const { videoWidth, videoHeight } = this.element;
    return videoWidth > 0 ? videoHeight > videoWidth : null;
  }

  /** In whole seconds, like `buffered` and `duration`. */
  get position(): number {
    return Math.floor(this.element.currentTime);
  }

  get buffered(): number {
    const { buffered } = this.element;
    return buffered.length > 0 ? Math.floor(buffered.end(buffered.length - 1)) : 0;
  }

  get duration(): number {
    const { duration } = this.element;
    return Number.isFinite(duration) ? Math.floor(duration) : 0;
  }

  /** Begins anew after the end, and tries again after a failure, from where it was. */
  play(): void {
    const { element } = this;
    const { currentTime } = element;
    if (this.state === "failed") {
      element.load(); // it plays nothing until it has forgotten the failure
      element.currentTime = currentTime;
    }
    element.play().catch(() => {}); // its events tell what has become of it
  }

  pause(): void {
    this.element.pause();
  }

  toggle(): void {
    if (this.state === "playing") this.pause();
    else this.play();
  }

  seek(seconds: number): void {
    this.element.currentTime = Math.min(Math.max(seconds, 0), this.element.duration || 0);
  }

  /** Shows it there and nowhere else. Only a move may not pause it. */
  showIn(place: HTMLElement): void {
    const { state } = this;
    place.append(this.element);
    if (state === "playing") this.play();
  }

  private readonly follow = ({ type }: Event) => {
    if (type === "play") stopAllLivePlayback(); // one sound at a time
    this.notify();
  };
}
