/*
 * Moves gifts from a short waiting line into the notices on show. A gift enters when there is
 * room, or when the time of an earlier notice runs out.
 */
import { Container } from "../../kit/container.ts";
import { Controller } from "../../kit/controller.ts";
import type { LivePageController } from "../room/live_page_controller.ts";
import { joinLine } from "../waiting_line.ts";
import { LiveGiftCatalog } from "./gift_catalog.ts";
import { listenForGifts } from "./gift_messages.ts";
import type { LiveGiftMessage } from "./gift_models.ts";

const shownMs = 6_000;
const mostShown = 4;
const mostWaiting = 4;

export interface GiftNotice extends LiveGiftMessage {
  /**
   * Tells apart two notices of the same gift.
   */
  number: number;
}

/** Says who gives what: up to four at once, each for a while. */
export class GiftNotices extends Controller {
  shown: readonly GiftNotice[] = [];
  private waiting: LiveGiftMessage[] = [];
  private count = 0;

  constructor(private readonly live: LivePageController) {
    super();
  }

  override onInit(): void {
    this.own(listenForGifts(this.live, (message) => this.add(message)));
    void Container.find(LiveGiftCatalog).ensureLoaded(); // the chat has lines about gifts, too
  }

  private add(message: LiveGiftMessage): void {
    // Even a gift that shows at once passes through the line, which keeps the order. The user's
    // own aren't pushed out by others.
    this.waiting = joinLine(this.waiting, message, { most: mostWaiting, stays: ({ isOwn }) => isOwn });
    if (this.shown.length < mostShown) this.showNext();
  }

  private showNext(): void {
    const next = this.waiting.shift();
    if (!next) return;
    const notice = { ...next, number: ++this.count };
    this.shown = [...this.shown, notice];
    this.notify();
    // Each notice has its own timer, and its end lets in at most one that waits.
    this.after(shownMs, () => {
      this.shown = this.shown.filter((other) => other !== notice);
      this.notify();
      this.showNext();
    });
  }
}
