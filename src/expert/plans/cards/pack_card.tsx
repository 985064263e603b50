/*
 * Shows one pack as a card with two separate ways out: an empty button named after the pack calls
 * `onTap`, and the subscribe button calls `onSubscribe`. The two are siblings because HTML allows
 * no button inside another. Two hooks derive the rest from the pack, its end and its renewal
 * offer.
 */
import { formatDateWithToday } from "../../../ui/format/date_text.ts";
import { AppImage } from "../../../ui/images/app_image.tsx";
import { usePackEnd } from "../bought_content.ts";
import type { ExpertPackModel } from "../models/pack_models.ts";
import { RenewalOffer, useRenewalOffer } from "../renewal_offer.tsx";
import styles from "./pack_card.module.css";

interface PackCardProps {
  pack: ExpertPackModel;
  onTap: () => void;
  onSubscribe: () => void;
}

/** A pack on the page of its expert. */
export function PackCard({ pack, onTap, onSubscribe }: PackCardProps) {
  // The offer also needs `rebuy` to be 1. Only null hides it here: a time left of 0 would still
  // show.
  const timeLeft = useRenewalOffer(pack);
  // One value settles two texts: null gives an empty span and 立即订阅, a date gives that date with 到期
  // and 立即续订.
  const end = usePackEnd(pack);
  return (
    <article className={styles.card}>
      <button type="button" className={styles.tap} aria-label={pack.title} onClick={onTap} />
      <div className={styles.panel}>
        <div className={styles.about}>
          <AppImage src={pack.logo} width={100} height={66} radius={6} />
          <div className={styles.texts}>
            <h2 className={styles.title}>{pack.title}</h2>
            <p className={styles.subtitle}>{pack.title2}</p>
          </div>
        </div>
        <div className={styles.facts}>
          <span>{pack.updateTime}</span>
          <span>{pack.uv}人浏览</span>
          <span className={styles.end}>{end !== null && `${formatDateWithToday(end, "yy-MM-dd")}到期`}</span>
          <button type="button" className={styles.subscribe} onClick={onSubscribe}>
            {end === null ? "立即订阅" : "立即续订"}
          </button>
        </div>
      </div>
      {pack.rebuy === 1 && timeLeft !== null && (
        <div className={styles.offer}>
          <RenewalOffer pack={pack} timeLeft={timeLeft} />
        </div>
      )}
    </article>
  );
}
