import { Session } from "../../core/session.ts";
import { Emitter } from "../../kit/emitter.ts";
import type { ExpertPackModel } from "./models/pack_models.ts";
import type { ExpertPlanModel } from "./models/plan_models.ts";

/** The sports whose plans a pack opens; packs of other types have content of their own. */
const sportsOfPack: Record<number, readonly number[]> = { 2: [1], 3: [2], 4: [1, 2] };

/** What the user has just bought, so that the lists that were loaded before show it as well. */
class BoughtContentStore {
  readonly changes = new Emitter();
  private plans = new Set<number>();
  private packs: { expertId: string; sports: readonly number[] }[] = [];

  constructor() {
    Session.whenUserLeaves(() => {
      this.plans = new Set();
      this.packs = [];
      this.changes.emit();
    });
  }

  addPlan({ planId }: ExpertPlanModel): void {
    this.plans.add(planId);
    this.changes.emit();
  }

  /** It turned out not to be bought. */
  removePlan({ planId }: ExpertPlanModel): void {
    this.plans.delete(planId);
    this.changes.emit();
  }

  addPack({ expertId, type }: ExpertPackModel): void {
    this.packs.push({ expertId, sports: sportsOfPack[type ?? 0] ?? [] });
    this.changes.emit();
  }

  has({ planId, expertId, sportsId }: ExpertPlanModel): boolean {
    const isInPack = this.packs.some((pack) => pack.expertId === expertId && pack.sports.includes(sportsId));
    return isInPack || this.plans.has(planId);
  }
}

export const BoughtContent = new BoughtContentStore();
