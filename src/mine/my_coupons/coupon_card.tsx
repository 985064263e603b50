/*
 * Draws one coupon with its face, name, end date and remark, and closes the row with a button or a
 * stamp. Two separate things steer it: the list it stands in decides the colours and the wording
 * of the date, while the coupon's own status decides what CouponEnd shows.
 */
import { CouponFace } from "../../account/coupons/coupon_face.tsx";
import { type CouponModel, CouponStatus } from "../../account/coupons/coupon_models.ts";
import { formatDateWithToday } from "../../ui/format/date_text.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import styles from "./coupon_card.module.css";
import { goAndUse } from "./use_coupon.ts";

/**
 * Keyed by plain numbers, so a status without a picture can be looked up too and gives undefined.
 */
const stamps = new Map<number, string>([
  [CouponStatus.used, "coupon_stamps_used"],
  [CouponStatus.invalid, "coupon_stamps_disabled"],
]);

interface CouponCardProps {
  coupon: CouponModel;
  /** It stands among those that are still to be used. */
  isPending: boolean;
}

export function CouponCard({ coupon, isPending }: CouponCardProps) {
  const end = formatDateWithToday(coupon.endTime, "yyyy-MM-dd HH:mm");
  return (
    <article className={styles.card} data-pending={isPending}>
      <div className={styles.top}>
        <CouponFace coupon={coupon} isUsable={isPending} />
        <div className={styles.texts}>
          {coupon.name}
          <small>{isPending ? `${end}到期` : `有效期至 ${end}`}</small>
        </div>
        <CouponEnd coupon={coupon} />
      </div>
      <p className={styles.remark}>{coupon.remark}</p>
    </article>
  );
}

function CouponEnd({ coupon }: Pick<CouponCardProps, "coupon">) {
  // Asks the coupon and not isPending, so a coupon whose status has changed loses its button even
  // in the list of pending ones.
  if (coupon.status === CouponStatus.unused) {
    return (
      <button type="button" className={styles.use} onClick={() => goAndUse(coupon)}>
        去使用
      </button>
    );
  }
  const stamp = stamps.get(coupon.status);
  return stamp && <AppImage src={`assets/images/wallet/${stamp}.png`} width={55} />;
}
