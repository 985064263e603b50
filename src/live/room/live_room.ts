import { Emitter } from "../../kit/emitter.ts";
import { Latest } from "../../kit/tasks.ts";
import { LiveApi, type LiveRoomDetailModel, onAir } from "./live_room_api.ts";

/** What the server says about who may watch: to the end, or during a free trial. */
const fullAccess = 1;
const trial = 2;
const landscape = 1;

/** A live room as the player knows it, also after the room's own page has closed. */
export class LiveRoom {
  readonly changes = new Emitter();
  /** The server has said so since the room was loaded. */
  private hasStopped = false;
  private readonly loads = new Latest();

  constructor(public detail: LiveRoomDetailModel) {}

  get roomId(): number {
    return this.detail.liveId;
  }

  get hasBegun(): boolean {
    return this.detail.status >= onAir;
  }

  get shouldPlayStream(): boolean {
    const { status, watch } = this.detail;
    return !this.hasStopped && status === onAir && (watch === fullAccess || watch === trial);
  }

  get playsToTheEnd(): boolean {
    return this.shouldPlayStream && this.detail.watch === fullAccess;
  }

  get isOver(): boolean {
    return this.hasStopped || this.detail.status > onAir;
  }

  get playUrl(): string {
    return this.detail.url2 || this.detail.url;
  }

  get isLandscape(): boolean {
    return this.detail.mode === landscape;
  }

  /** Gives where the stream can be had now; null when the server can't be asked, or is asked again already. */
  async reload(): Promise<string | null> {
    const reply = await this.loads.run(() => LiveApi.fetchRoom(this.detail));
    if (!reply?.data) return null;
    this.detail = reply.data;
    this.changes.emit();
    return this.playUrl;
  }

  stop(): void {
    this.hasStopped = true;
    this.changes.emit();
  }
}
