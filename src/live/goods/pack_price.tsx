import { costOf, defaultTerm } from "../../expert/packs/pack_terms.ts";
import { usePackEnd } from "../../expert/plans/bought_content.ts";
import type { ExpertPackModel } from "../../expert/plans/models/pack_models.ts";
import { formatDecimal2 } from "../../ui/format/numbers.ts";
import styles from "./pack_price.module.css";

/** What a pack costs for the duration that the backend proposes, or else the first, unless the user has it already. */
export function PackPrice({ pack }: { pack: ExpertPackModel }) {
  const end = usePackEnd(pack);
  const term = defaultTerm(pack, 1);
  if (end !== null || pack.open === 1) return <span className={styles.bought}>已购买</span>;
  if (!term) return null;
  const { amount, unit } = costOf(term, "");
  return <span className={styles.price}>{`${formatDecimal2(amount)}${unit}/${term.days}天`}</span>;
}
