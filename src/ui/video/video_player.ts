import { stopAllLivePlayback, videoPause } from "../../core/live_playback.ts";
import { Controller } from "../../kit/controller.ts";

export type VideoState = "paused" | "playing" | "ended" | "failed";

const changes = [
  "play",
  "playing",
  "waiting",
  "canplay",
  "pause",
  "ended",
  "error",
  "loadeddata",
  "emptied",
  "durationchange",
  "resize",
];
/** Several times a second while it plays. */
const steps = ["timeupdate", "progress", "seeking", "seeked"];

/**
 * A video with an end, shown wherever `element` is put. It asks for nothing before it is to play. What is live is a
 * `RecoveringStream` instead. Views with the id "state" aren't redrawn for each step of its progress.
 */
export class VideoPlayer extends Controller<"state" | "progress"> {
  readonly element = document.createElement("video");
  /** It has a picture of its own to show. */
  hasPicture = false;

  constructor(
    /** One that has run out may be replaced: the next try after a failure takes it. */
    public address: string,
    /** A picture to be shown until it plays. */
    private readonly cover = "",
  ) {
    super();
  }

  override onInit(): void {
    const { element } = this;
    element.playsInline = true;
    element.preload = "none";
    if (this.cover !== "") element.poster = this.cover;
    element.src = this.address;
    for (const name of changes) element.addEventListener(name, this.onChange);
    for (const name of steps) element.addEventListener(name, this.onStep);
    this.own(videoPause.on(() => this.pause()));
  }

  override onClose(): void {
    const { element } = this;
    for (const name of changes) element.removeEventListener(name, this.onChange);
    for (const name of steps) element.removeEventListener(name, this.onStep);
    element.pause();
    element.removeAttribute("src"); // a browser has few decoders, and gets this one back only so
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

  /** Width by height; null as long as nobody knows. */
  get ratio(): number | null {
    const { videoWidth, videoHeight } = this.element;
    return videoHeight > 0 ? videoWidth / videoHeight : null;
  }

  /** In seconds, like `buffered` and `duration`. */
  get position(): number {
    return this.element.currentTime;
  }

  get buffered(): number {
    const { buffered } = this.element;
    return buffered.length > 0 ? buffered.end(buffered.length - 1) : 0;
  }

  /** 0 as long as nobody knows. */
  get duration(): number {
    const { duration } = this.element;
    return Number.isFinite(duration) ? duration : 0;
  }

  /** Begins anew after the end, and tries again after a failure, from where it was. */
  play(): void {
    const { element } = this;
    const { currentTime } = element;
    if (this.state === "failed") {
      element.src = this.address;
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
    this.element.currentTime = Math.min(Math.max(seconds, 0), this.duration);
  }

  setSpeed(speed: number): void {
    this.element.playbackRate = speed;
  }

  showIn(place: HTMLElement): void {
    const { state } = this;
    place.append(this.element);
    if (state === "playing") this.play(); // a move may have paused it
  }

  private readonly onChange = ({ type }: Event) => {
    if (type === "play") stopAllLivePlayback(); // one sound at a time
    if (type === "loadeddata") this.hasPicture = true;
    if (type === "emptied") this.hasPicture = false;
    this.notify();
  };

  private readonly onStep = () => this.notify("progress");
}
