import styles from "./coupon_face.module.css";
import type { CouponModel } from "./coupon_models.ts";

/** What a coupon is worth, in large type, over what it asks for. */
export const CouponFace = ({ coupon, isUsable }: { coupon: CouponModel; isUsable: boolean }) => (
  <span className={styles.face} data-usable={isUsable}>
    <span className={styles.value}>
      {coupon.typeUpper}
      <small>{coupon.typeLower}</small>
    </span>
    {coupon.condition}
  </span>
);
