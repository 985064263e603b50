/*
 * Shows the user's coupons in two tabs, those still to be used and the rest. Lists and counts
 * belong to the user service, not to the page, so they outlive it and may already be filled, or
 * have failed, when it opens. The effect brings them up to date, and the subscription to the
 * service redraws the tabs.
 */
import { useEffect, useState } from "react";
import type { CouponModel } from "../../account/coupons/coupon_models.ts";
import { useUserService } from "../../account/user_service.ts";
import { PlainPage } from "../../ui/bars/plain_page.tsx";
import type { Loaded } from "../../ui/page_states/loaded.ts";
import { LoadedView } from "../../ui/page_states/loaded_view.tsx";
import { AppTabBar } from "../../ui/tabs/app_tab_bar.tsx";
import { RoundedTabIndicator } from "../../ui/tabs/rounded_tab_indicator.tsx";
import { TabController } from "../../ui/tabs/tab_controller.ts";
import { TabPages } from "../../ui/tabs/tab_pages.tsx";
import { CouponCard } from "./coupon_card.tsx";
import styles from "./coupons_page.module.css";

const label = { color: "var(--text)", fontSize: 14 };

export function CouponsPage() {
  const users = useUserService();
  const { coupons, couponCountStatus0, couponCountStatus1 } = users;
  // A list that has data is loaded again; one without data starts from the beginning, so that an
  // old failure isn't what the user meets.
  useEffect(() => {
    for (const list of [coupons[1], coupons[0]]) {
      if (list.data) void list.load();
      else list.startOver(); // it may have failed long ago
    }
  }, [coupons]);
  // Made once and kept across renders. The 2 must match the number of tabs and of pages below.
  const [tabs] = useState(() => new TabController(2));
  // Tabs and pages are paired by position, so index 1 comes first in both. With ?? a count of 0 is
  // shown as 待使用(0), and null as 待使用(--).
  return (
    <PlainPage title="优惠券" scrolls={false}>
      <AppTabBar
        className={styles.tabs}
        controller={tabs}
        tabs={[`待使用(${couponCountStatus1 ?? "--"})`, `已使用/失效(${couponCountStatus0 ?? "--"})`]}
        align="center"
        height={44}
        labelPadding={30}
        labelStyle={label}
        selectedLabelStyle={{ ...label, fontWeight: 600 }}
        indicator={<RoundedTabIndicator width={13} thickness={3} />}
      />
      <TabPages controller={tabs} keep="visited">
        <CouponList coupons={coupons[1]} isPending />
        <CouponList coupons={coupons[0]} isPending={false} />
      </TabPages>
    </PlainPage>
  );
}

interface CouponListProps {
  coupons: Loaded<CouponModel[]>;
  /** They can still be used. */
  isPending: boolean;
}

function CouponList({ coupons, isPending }: CouponListProps) {
  return (
    <LoadedView of={coupons} emptyText="没有优惠券信息">
      {(list) => (
        <div className={styles.list}>
          {list.map((coupon, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: what is worth money is never left out
            <CouponCard key={index} coupon={coupon} isPending={isPending} />
          ))}
        </div>
      )}
    </LoadedView>
  );
}
