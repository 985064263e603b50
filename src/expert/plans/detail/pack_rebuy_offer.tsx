import { formatDateWithToday } from "../../../ui/format/date_text.ts";
import { assetBackground } from "../../../ui/images/asset_background.ts";
import { usePackEnd } from "../bought_content.ts";
import type { ExpertPackModel } from "../models/pack_models.ts";
import { RenewalOffer, useRenewalOffer } from "../renewal_offer.tsx";
import styles from "./pack_rebuy_offer.module.css";

/** The expert's pack on the page of a plan, with the offer to buy it again above it. */
export function PackRebuyOffer({ pack, onTap }: { pack: ExpertPackModel; onTap: () => void }) {
  const timeLeft = useRenewalOffer(pack);
  const end = usePackEnd(pack);
  return (
    <section className={styles.section}>
      {timeLeft !== null && (
        <div className={styles.offer}>
          <RenewalOffer pack={pack} timeLeft={timeLeft} short />
        </div>
      )}
      <button
        type="button"
        className={styles.pack}
        style={assetBackground("assets/images/pack/expert_plan_pack_bg.png")}
        onClick={onTap}
      >
        <span className={styles.texts}>
          <span className={styles.title}>{pack.title}</span>
          <span className={styles.subtitle}>
            {end === null ? pack.title2 : `${formatDateWithToday(end, "yy-MM-dd")}到期`}
          </span>
        </span>
        <span className={styles.action}>{end === null ? "立即订阅" : "立即续订"}</span>
      </button>
    </section>
  );
}
