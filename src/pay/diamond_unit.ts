import { ShowRuleKey, useShowRule } from "../core/config/show_rules.ts";

/** Stands behind amounts of diamonds, when the backend wants it to. */
export const useDiamondUnit = (): string => (useShowRule(ShowRuleKey.diamondUnit) ? "钻" : "");
