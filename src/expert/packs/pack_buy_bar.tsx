/*
 * Sums up a pack on its own page: the price of its default term, the button that leads to the
 * purchase, and the offer to renew while there is time left for it. It takes no choice of
 * duration; the tap is handed to the page through onPay.
 */
import { useDiamondUnit } from "../../pay/diamond_unit.ts";
import { assetBackground } from "../../ui/images/asset_background.ts";
import { usePackEnd } from "../plans/bought_content.ts";
import type { ExpertPackModel } from "../plans/models/pack_models.ts";
import { RenewalOffer, useRenewalOffer } from "../plans/renewal_offer.tsx";
import styles from "./pack_buy_bar.module.css";
import { PackPriceBar } from "./pack_price_bar.tsx";
import { costOf, defaultTerm } from "./pack_terms.ts";

/** What a pack costs, with the offer to buy it again above it. */
export function PackBuyBar({ pack, onPay }: { pack: ExpertPackModel; onPay: () => void }) {
  const diamonds = useDiamondUnit();
  const timeLeft = useRenewalOffer(pack);
  // Decides the button's words alone: renew for a holder, pay to read for others.
  const isHeld = usePackEnd(pack) !== null;
  const term = defaultTerm(pack);
  // Stands below the hooks, which have to run in the same order even when there is no term to
  // sell.
  if (!term) return null;
  const { amount, unit } = costOf(term, diamonds);
  // With price 88 an old price of 128 is struck through, while 0 or 88 is left out, as is any old
  // price when the price is 0.
  const hasOldPrice = term.price > 0 && term.oldPrice > 0 && term.oldPrice !== term.price;
  return (
    <PackPriceBar
      price={amount}
      unit={`${unit}/${term.days}天`}
      oldPrice={hasOldPrice ? term.oldPrice : null}
      above={
        timeLeft !== null && (
          <div className={styles.offer} style={assetBackground("assets/images/pack/pack_rebuy_bg.png")}>
            <RenewalOffer pack={pack} timeLeft={timeLeft} short />
          </div>
        )
      }
    >
      <button type="button" className={styles.pay} onClick={onPay}>
        {isHeld ? "立即续费" : "支付阅读"}
      </button>
    </PackPriceBar>
  );
}
