import { useDiamondUnit } from "../../pay/diamond_unit.ts";
import { formatDecimal2 } from "../../ui/format/numbers.ts";
import { assetBackground } from "../../ui/images/asset_background.ts";
import { usePackEnd } from "../plans/bought_content.ts";
import type { ExpertPackModel } from "../plans/models/pack_models.ts";
import { RenewalOffer, useRenewalOffer } from "../plans/renewal_offer.tsx";
import styles from "./pack_buy_bar.module.css";
import { costOf, defaultTerm } from "./pack_terms.ts";

/** What a pack costs, with the offer to buy it again above it. */
export function PackBuyBar({ pack, onPay }: { pack: ExpertPackModel; onPay: () => void }) {
  const diamonds = useDiamondUnit();
  const timeLeft = useRenewalOffer(pack);
  const isHeld = usePackEnd(pack) !== null;
  const term = defaultTerm(pack);
  if (!term) return null;
  const { amount, unit } = costOf(term, diamonds);
  const each = `${unit}/${term.days}天`;
  return (
    <div className={styles.bar}>
      {timeLeft !== null && (
        <div className={styles.offer} style={assetBackground("assets/images/pack/pack_rebuy_bg.png")}>
          <RenewalOffer pack={pack} timeLeft={timeLeft} short />
        </div>
      )}
      <div className={styles.row}>
        <span className={styles.price}>
          <strong>{formatDecimal2(amount)}</strong>
          {each}
          {term.price > 0 && term.oldPrice > 0 && term.oldPrice !== term.price && (
            <s>
              {formatDecimal2(term.oldPrice)}
              {each}
            </s>
          )}
        </span>
        <button type="button" className={styles.pay} onClick={onPay}>
          {isHeld ? "立即续费" : "支付阅读"}
        </button>
      </div>
    </div>
  );
}
