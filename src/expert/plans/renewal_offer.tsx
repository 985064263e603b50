import { useCountdown } from "../../ui/use_countdown.ts";
import type { ExpertPackModel } from "./models/pack_models.ts";
import styles from "./renewal_offer.module.css";

const over = "00:00:00后";

/** What is left of the offer to buy a pack again; null when there is none, or it is over. */
export function useRenewalOffer({ rebuy, payAgainTime }: ExpertPackModel): string | null {
  const timeLeft = useCountdown(payAgainTime);
  return rebuy === 0 || timeLeft === over ? null : timeLeft;
}

interface RenewalOfferProps {
  pack: ExpertPackModel;
  timeLeft: string;
  /** Where there is little room, the second text begins with the time. */
  short?: boolean;
}

/** What buying a pack again brings, and for how long. */
export function RenewalOffer({ pack, timeLeft, short = false }: RenewalOfferProps) {
  const { payAgainMsg1, payAgainMsg2, payAgainGold } = pack;
  const timeText = short ? `TIME${payAgainMsg2.split("TIME").at(-1)}` : payAgainMsg2;
  return (
    <span className={styles.offer}>
      <span className={styles.gift}>{fillIn(payAgainMsg1, "GOLD", String(payAgainGold))}</span>
      <span>{fillIn(timeText, "TIME", timeLeft)}</span>
    </span>
  );
}

/** The template with a highlighted value wherever the word stands. */
const fillIn = (template: string, word: string, value: string) =>
  template.split(word).map((text, index) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: the pieces of a text have nothing else to tell them apart
    <span key={index}>
      {index > 0 && <em>{value}</em>}
      {text}
    </span>
  ));
