/*
 * Keeps the pinned messages of a room from two sources: the list that is fetched, and the tips
 * heard while the room is open, which go in front of it. The banner isn't stored but worked out
 * from the first row and the text last closed.
 */
import { type Infer, int, record, rowsOf, text } from "../../core/json/schema.ts";
import { AppNetwork } from "../../core/net/api_client.ts";
import { Controller } from "../../kit/controller.ts";
import { Loaded } from "../../ui/page_states/loaded.ts";
import type { LivePageController } from "../room/live_page_controller.ts";
import { isControl, SeverChatMessageType } from "../room/room_message.ts";

/** Something that the host has pinned for everybody. */
export const LiveTopMessage = record({ id: int, createTime: text, message: text });
export type LiveTopMessage = Infer<typeof LiveTopMessage>;

const fetchTips = (roomId: number) =>
  AppNetwork.post("/plan/app-live/tipList", {
    model: rowsOf(LiveTopMessage, ({ id }) => id),
    data: { data: roomId, page: 1, pageSize: 200 },
    showToast: false,
  });

/** What the host of a room has pinned, the newest first. */
export class RoomTips extends Controller {
  readonly loaded = this.own(
    new Loaded(
      () => fetchTips(this.live.roomId),
      () => this.notify(),
    ),
  );
  /** The text that the user has closed. */
  private closed = "";

  constructor(private readonly live: LivePageController) {
    super();
  }

  override onInit(): void {
    this.own(
      this.live.room.heard.on((heard) => {
        // An empty text would become the newest row and leave the banner empty.
        if (heard.type !== SeverChatMessageType.tip || isControl(heard) || heard.message === "") return;
        // Lets a text that was closed show again when the host pins it once more.
        this.closed = "";
        this.pin(heard.message);
      }),
    );
    // The closed text outlives a reload, so the same newest row stays closed.
    this.own(this.live.returns.on(() => this.loaded.load()));
    void this.loaded.load();
  }

  get tips(): readonly LiveTopMessage[] {
    return this.loaded.data ?? [];
  }

  /** Empty when there is nothing, or the user has closed it. */
  get banner(): string {
    // Compares texts, not ids: after "A" is closed, a newest "A" gives nothing and a newest "B"
    // shows.
    const newest = this.tips[0]?.message ?? "";
    return newest === this.closed ? "" : newest;
  }

  closeBanner(): void {
    this.closed = this.banner;
    this.notify();
  }

  /**
   * Only the first row is compared: "A" pinned onto [A, B] changes nothing, "B" gives [B, A, B].
   */
  private pin(message: string): void {
    const tip = LiveTopMessage.create({ message });
    this.loaded.change((tips) => (tips[0]?.message === message ? tips : [tip, ...tips]), [...this.tips]);
  }
}
