import type { ExpertPackModel } from "../models/pack_models.ts";
import { PackStrip } from "../pack_strip.tsx";
import { RenewalOffer, useRenewalOffer } from "../renewal_offer.tsx";
import styles from "./pack_rebuy_offer.module.css";

/** The expert's pack on the page of a plan, with the offer to buy it again above it. */
export function PackRebuyOffer({ pack, onTap }: { pack: ExpertPackModel; onTap: () => void }) {
  const timeLeft = useRenewalOffer(pack);
  return (
    <section className={styles.section}>
      {timeLeft !== null && (
        <div className={styles.offer}>
          <RenewalOffer pack={pack} timeLeft={timeLeft} short />
        </div>
      )}
      <PackStrip pack={pack} size="large" onTap={onTap} />
    </section>
  );
}
