/*
 * Draws the coupons of a lucky bag as pages in a row that scrolls sideways, with dots below to
 * show the current page. The browser does the scrolling; each scroll event turns the position into
 * a page number, which is the only state kept here and goes to the dots alone.
 */
import { useState } from "react";
import { couponUnit } from "../../account/coupons/coupon_models.ts";
import { PageDots } from "../../ui/controls/page_dots.tsx";
import { assetBackground } from "../../ui/images/asset_background.ts";
import type { LiveBagCouponModel } from "./bag_models.ts";
import styles from "./live_bag_coupon_pager.module.css";

const dots = { size: 4, activeWidth: 18, colour: "#d9d9d9", activeColour: "#ff432b", spacing: 2 };

/** The coupons in a bag, side by side. Of several, a bit of the next one shows. */
export function LiveBagCouponPager({ coupons }: { coupons: readonly LiveBagCouponModel[] }) {
  // Found from the share of the scrollable distance covered, times the last index: with three
  // coupons, 290 of 600 pixels gives 0.97, rounded to page 1. Taking at least 1 as the distance
  // keeps the division valid when there is nothing to scroll.
  const [index, setIndex] = useState(0);
  const hasSeveral = coupons.length > 1;
  return (
    <div className={styles.pager} data-several={hasSeveral}>
      <div
        className={styles.pages}
        onScroll={({ currentTarget: { scrollLeft, scrollWidth, clientWidth } }) =>
          setIndex(Math.round((scrollLeft / Math.max(1, scrollWidth - clientWidth)) * (coupons.length - 1)))
        }
      >
        {coupons.map((coupon, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: two of one kind may be in it
          <CouponPage key={index} coupon={coupon} />
        ))}
      </div>
      {hasSeveral && <PageDots count={coupons.length} index={index} style={dots} />}
    </div>
  );
}

function CouponPage({ coupon }: { coupon: LiveBagCouponModel }) {
  const unit = couponUnit(coupon.type);
  if (unit === "") return null;
  // The length given to the stylesheet is kept within 2 and 4, so "5" counts as 2 and "10000" as
  // 4.
  return (
    <div className={styles.coupon} style={assetBackground("assets/images/live/prize_bag_coupon.png")}>
      <div className={styles.worth}>
        <b data-length={Math.min(4, Math.max(2, coupon.p1.length))}>
          {coupon.p1}
          <small>{unit}</small>
        </b>
        满{coupon.p2 || "-"}可用
      </div>
      <div className={styles.about}>
        <b className={styles.name}>{coupon.name}</b>
        <span>{coupon.guide}</span>
      </div>
    </div>
  );
}
