/*
 * Draws the card that counts down to the end of the renewal offer and shows its gifts.
 * `PackRenewGiftView` turns the seconds left into digits and hands the gifts to `Gift`. Their
 * number decides the layout: a single one is large, two have the normal size, and with three or
 * more the tiles are left out and the remark alone describes them.
 */
import { useDiamondUnit } from "../../pay/diamond_unit.ts";
import { clockDigits } from "../../ui/format/clock_digits.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import { assetBackground } from "../../ui/images/asset_background.ts";
import { useSecondsUntil } from "../../ui/use_seconds_until.ts";
import type { ExpertPackModel, PackOptionItem } from "../plans/models/pack_models.ts";
import styles from "./pack_renew_gift_view.module.css";

interface PackRenewGiftViewProps {
  pack: ExpertPackModel;
  gifts: readonly PackOptionItem[];
  /** Epoch milliseconds. */
  end: number;
  /**
   * The purchase page loads the pack again here, so the gifts are then worked out from the new
   * reply.
   */
  onEnd: () => void;
}

/** What comes with a pack that is bought again in time. */
export function PackRenewGiftView({ pack, gifts, end, onEnd }: PackRenewGiftViewProps) {
  // `end` is 0 when the pack has no readable time, which counts as a moment long past.
  const [hours, minutes, seconds] = clockDigits(useSecondsUntil(end, onEnd, Date.now));
  // One element can stand in both gaps, because React elements are immutable descriptions.
  const dots = <AppImage src="assets/images/pack/count_down_time_dian.png" width={4} height={12} />;
  return (
    <section className={styles.card} style={assetBackground("assets/images/pack/pack_pay_again_bg.png")}>
      <h2 className={styles.title}>续费限时赠好礼</h2>
      <p className={styles.time}>
        <span>{hours}</span>
        {dots}
        <span>{minutes}</span>
        {dots}
        <span>{seconds}</span>
        {pack.payAgainMsg2.replaceAll("TIME", "")}
      </p>
      {gifts.length <= 2 && (
        <div className={styles.gifts}>
          {gifts.map((gift, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: two may have the same name
            <Gift key={index} gift={gift} isLarge={gifts.length === 1} />
          ))}
        </div>
      )}
      <p className={styles.remark} data-wide={gifts.length === 1}>
        {pack.payAgainRemark}
      </p>
    </section>
  );
}

/**
 * The unit comes from a hook inside the markup; nothing may return before it, or the order of
 * hooks would change between renders.
 */
function Gift({ gift, isLarge }: { gift: PackOptionItem; isLarge: boolean }) {
  const picture = isLarge ? "pay_aging_coupon_bigbg" : "pay_aging_coupn_bg";
  return (
    <div
      className={styles.gift}
      data-large={isLarge}
      style={assetBackground(`assets/images/pack/${picture}.png`)}
    >
      <strong>
        {gift.content}
        <small>{useDiamondUnit()}</small>
      </strong>
      <span>
        {gift.name}
        <small>{gift.remark}</small>
      </span>
    </div>
  );
}
