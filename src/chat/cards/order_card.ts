import { PageTrailService } from "../../core/navigation/page_trail.ts";
import { PageType } from "../../core/navigation/page_type.ts";
import { openPackByType } from "../../expert/packs/open_pack.ts";
import { type BuyParams, openPlan, openPlanSheet } from "../../pages/plan_pages.ts";
import type { ChatMessage } from "../conversation/chat_message.ts";
import { Card } from "./card.ts";
import { storedAs } from "./card_store.ts";
import { type Offer, offersOf } from "./offers.ts";

/** Pages take themselves off the user's way when they have closed; only then can the chat do so, which stands before them. */
const closingMs = 300;

/** What a card offers, and whether all of it is shown. */
export class OrderCard extends Card<Offer[]> {
  isUnfolded = false;

  constructor(private readonly message: ChatMessage) {
    const name = storedAs(message);
    const source = offersOf(message.type);
    super(() => source.fetch(name, message.content), source.read(name));
  }

  unfold(isUnfolded: boolean): void {
    this.isUnfolded = isUnfolded;
    this.changes.emit();
  }

  /** Leads to where the offer can be read or bought; what has changed there is shown afterwards. */
  async open(offer: Offer, buyParams: BuyParams): Promise<void> {
    const { id: kefuId } = this.message.writer;
    PageTrailService.recordPage(PageType.appService, kefuId);
    if (offer.kind === "plan") {
      const { planId, sportsId, expertId } = offer.plan;
      await openPlan({ planId, sportsId, expertId, buyParams });
    } else if (offer.kind === "pack") await openPackByType(offer.pack, buyParams);
    else await openPlanSheet(this.message.content, "message", Number(buyParams.kefuId ?? 0));
    setTimeout(() => PageTrailService.leave(PageType.appService, kefuId), closingMs);
    await this.loaded.load();
  }
}
