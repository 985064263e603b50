import { AppEventBus, EventBusMsgType } from "../../core/event_bus.ts";
import { Session } from "../../core/session.ts";
import { Emitter } from "../../kit/emitter.ts";
import { Unasked } from "../../kit/unasked.ts";
import { useEmitter } from "../../kit/use_emitter.ts";
import { isPast } from "../../ui/format/deadlines.ts";
import type { ExpertPackModel } from "./models/pack_models.ts";
import type { ExpertPlanModel } from "./models/plan_models.ts";

/** The sports whose plans a pack opens; packs of other types have content of their own. */
const sportsOfPack: Record<number, readonly number[]> = { 2: [1], 3: [2], 4: [1, 2] };

/** What each record of a pack tells of whether the user holds it. */
interface PackRecord {
  id: number;
  buy: number | boolean;
  endTime: string;
}

/** What the user has just bought, here or on another phone, so that the lists that were loaded before show it as well. */
class BoughtContentStore {
  /** For views: more is known than before. */
  readonly changes = new Emitter();
  /** For what has to come anew after a purchase. */
  readonly purchases = new Emitter();
  /** A buyer is shown the activity of this expert. */
  readonly welcomes = new Emitter<string>();
  private plans = new Set<number>();
  private packs = new Map<number, ExpertPackModel>();

  constructor() {
    AppEventBus.on(EventBusMsgType.latePurchase, () => this.tellPurchase());
    Session.whenUserLeaves(() => {
      this.plans = new Set();
      this.packs = new Map();
      this.changes.emit();
    });
  }

  addPlan({ planId }: ExpertPlanModel): void {
    this.plans.add(planId);
    this.tellPurchase();
  }

  /** It turned out not to be bought. */
  removePlan({ planId }: ExpertPlanModel): void {
    this.plans.delete(planId);
    this.tellPurchase();
  }

  /** With its new end, which is empty while nobody knows it. */
  addPack(pack: ExpertPackModel): void {
    this.packs.set(pack.id, pack);
    this.tellPurchase();
  }

  /** For pages that have just loaded one: they know better than an older list. */
  learnPlan({ planId, buy }: ExpertPlanModel): void {
    if (!buy || this.plans.has(planId)) return;
    this.plans.add(planId);
    this.changes.emit();
  }

  learnPack(pack: ExpertPackModel): void {
    if (!pack.buy || this.packs.get(pack.id)?.endTime === pack.endTime) return;
    this.packs.set(pack.id, pack);
    this.changes.emit();
  }

  has(plan: ExpertPlanModel): boolean {
    return this.plans.has(plan.planId) || this.hasPackFor(plan);
  }

  hasPackFor({ expertId, sportsId }: ExpertPlanModel): boolean {
    const opensIt = (pack: ExpertPackModel) =>
      pack.expertId === expertId &&
      (sportsOfPack[pack.type ?? 0] ?? []).includes(sportsId) &&
      !isPast(pack.endTime);
    return [...this.packs.values()].some(opensIt);
  }

  /** Until when the user holds a pack, as the backend writes it; null when he doesn't. */
  endOfPack({ id, buy, endTime }: PackRecord): string | null {
    const bought = this.packs.get(id)?.endTime;
    const ends = [...(Number(buy) === 0 ? [] : [endTime]), ...(bought === undefined ? [] : [bought])];
    return (
      ends
        .filter((end) => !isPast(end))
        .sort()
        .at(-1) ?? null
    );
  }

  holdsPack(pack: PackRecord): boolean {
    return this.endOfPack(pack) !== null;
  }

  private tellPurchase(): void {
    this.changes.emit();
    Unasked.run(() => this.purchases.emit()); // other pages load what they show anew
  }
}

export const BoughtContent = new BoughtContentStore();

/** `endOfPack` for a view, which also follows what is bought while it is shown. */
export const usePackEnd = (pack: PackRecord): string | null =>
  useEmitter(BoughtContent.changes, () => BoughtContent.endOfPack(pack));
