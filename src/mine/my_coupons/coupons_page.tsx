import { useEffect, useState } from "react";
import type { CouponListStatus } from "../../account/coupons/coupons_api.ts";
import { useUserService } from "../../account/user_service.ts";
import { useController } from "../../kit/use_controller.tsx";
import { PlainPage } from "../../ui/bars/plain_page.tsx";
import { LoadedView } from "../../ui/page_states/page_state_view.tsx";
import { AppTabBar } from "../../ui/tabs/app_tab_bar.tsx";
import { RoundedTabIndicator } from "../../ui/tabs/rounded_tab_indicator.tsx";
import { TabController } from "../../ui/tabs/tab_controller.ts";
import { TabPages } from "../../ui/tabs/tab_pages.tsx";
import { CouponCard } from "./coupon_card.tsx";
import { CouponListController } from "./coupon_list_controller.ts";
import styles from "./coupons_page.module.css";

const label = { color: "var(--text)", fontSize: 14 };

export function CouponsPage() {
  const users = useUserService();
  const { couponCountStatus0, couponCountStatus1 } = users;
  // Only the list that is shown is loaded, but both are counted.
  useEffect(() => void users.refreshCouponCounts(), [users]);
  const [tabs] = useState(() => new TabController(2));
  return (
    <PlainPage title="优惠券" scrolls={false}>
      <AppTabBar
        className={styles.tabs}
        controller={tabs}
        tabs={[`待使用(${couponCountStatus1})`, `已使用/失效(${couponCountStatus0})`]}
        align="center"
        height={44}
        labelPadding={30}
        labelStyle={label}
        selectedLabelStyle={{ ...label, fontWeight: 600 }}
        indicator={<RoundedTabIndicator width={13} thickness={3} />}
      />
      <TabPages controller={tabs} keep="visited">
        <CouponList status={1} />
        <CouponList status={0} />
      </TabPages>
    </PlainPage>
  );
}

function CouponList({ status }: { status: CouponListStatus }) {
  const { coupons } = useController(CouponListController, () => new CouponListController(status), {
    tag: `coupons_${status}`,
  });
  return (
    <LoadedView of={coupons} emptyText="没有优惠券信息">
      {(list) => (
        <div className={styles.list}>
          {list.map((coupon) => (
            <CouponCard key={coupon.id} coupon={coupon} isPending={status === 1} />
          ))}
        </div>
      )}
    </LoadedView>
  );
}
