import { ShowRuleKey, useShowRule } from "../../core/config/show_rules.ts";
import { formatDecimal2 } from "../../ui/format/numbers.ts";
import type { ExpertPlanModel } from "./models/plan_models.ts";

/** Whether the matches and picks of a plan may be shown. */
export function useAllowsPlanBadge({ buy }: ExpertPlanModel): boolean {
  const isAllowed = useShowRule(ShowRuleKey.planPicks);
  const isAllowedForBuyers = useShowRule(ShowRuleKey.boughtPlanPicks);
  return isAllowed || (isAllowedForBuyers && buy === true);
}

/** Whether a plan of this sport is about several matches: the backend has numbers of their own for them. */
export const isSeries = (sportsId: number): boolean => sportsId === 10 || sportsId === 20;

/** The amount that a text of the backend stands for; null when it is none. */
function readAmount(text: string | null): number | null {
  const amount = Number(text || Number.NaN);
  return Number.isFinite(amount) ? amount : null;
}

export const amountOf = (text: string | null): number => readAmount(text) ?? 0;

/** Nobody pays for a plan whose price he can't be told. */
export const hasPrice = ({ price }: ExpertPlanModel): boolean => readAmount(price) !== null;

/** What a card says of the price. */
export interface PlanPriceLabel {
  text: string;
  /** What it cost before; empty when that wasn't more. */
  oldPriceText: string;
  color: string;
}

const quiet = "var(--text_hint)";

/** `unit` stands behind every amount: see `useDiamondUnit`. */
export function planPriceLabel(plan: ExpertPlanModel, unit: string): PlanPriceLabel {
  const { price, priceCoupon, priceOld, planStatus, buy } = plan;
  const label = (text: string, color = "var(--brand)") => ({ text, oldPriceText: "", color });
  if (price === null) return label("", "transparent");
  if (planStatus !== 0) return label("查看", quiet);
  if (buy) return label("已解锁", quiet);
  if (readAmount(price) === 0) return label("免费");
  const written = (amount: number) => formatDecimal2(amount) + unit;
  const present = amountOf(priceCoupon ?? price);
  const old = amountOf(priceOld);
  return {
    ...label((priceCoupon === null ? "" : "券后") + written(present)),
    oldPriceText: old > present ? written(old) : "",
  };
}
