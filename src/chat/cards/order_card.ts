import { PageTrailService } from "../../core/navigation/page_trail.ts";
import { PageType } from "../../core/navigation/page_type.ts";
import { openPackByType } from "../../expert/packs/open_pack.ts";
import { Emitter } from "../../kit/emitter.ts";
import { type BuyParams, openPlan, openPlanSheet } from "../../pages/plan_pages.ts";
import { Loaded } from "../../ui/page_states/loaded.ts";
import type { ChatMessage } from "../conversation/chat_message.ts";
import { type Offer, offersOf } from "./offers.ts";

/** Prices change, so a card that comes into sight again after this long is loaded anew. */
const freshMs = 30_000;
/** The pages behind a card are told of by the way of a purchase until they have closed. */
const trailMs = 300;

/** What a card offers, and how it is shown. It stays with its message, wherever the list is scrolled to. */
export class OrderCard {
  readonly changes = new Emitter();
  readonly offers: Loaded<Offer[]>;
  isUnfolded = false;
  private loadedAt = 0;

  constructor(private readonly message: ChatMessage) {
    const messageId = String(message.id);
    const source = offersOf(message.type);
    this.offers = new Loaded(
      () => source.fetch(messageId, message.content),
      () => this.changes.emit(),
    );
    const stored = source.read(messageId);
    if (stored) this.offers.setData(stored);
  }

  /** The user has come to the card. */
  see(): void {
    if (Date.now() - this.loadedAt < freshMs) return;
    this.loadedAt = Date.now();
    void this.offers.load();
  }

  unfold(isUnfolded: boolean): void {
    this.isUnfolded = isUnfolded;
    this.changes.emit();
  }

  /** Leads to where the offer can be read or bought; what has changed there is shown afterwards. */
  async open(offer: Offer, buyParams: BuyParams): Promise<void> {
    const { id: kefuId } = this.message.writer;
    PageTrailService.recordPage(PageType.appService, kefuId);
    if (offer.kind === "plan") await openPlan({ planId: offer.plan.planId, buyParams });
    else if (offer.kind === "pack") await openPackByType(offer.pack, buyParams);
    else await openPlanSheet(this.message.content, Number(buyParams.kefuId ?? 0));
    setTimeout(() => PageTrailService.leave(PageType.appService, kefuId), trailMs);
    await this.offers.load();
  }
}
