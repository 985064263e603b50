import { useView } from "../../kit/use_controller.tsx";
import { AppImage } from "../../ui/images/app_image.tsx";
import { showAppGeneralDialog } from "../../ui/overlay/app_overlays.tsx";
import { PageStateView } from "../../ui/page_states/page_state_view.tsx";
import { PageEmptyView } from "../../ui/page_states/state_views.tsx";
import { RoundedTabIndicator } from "../../ui/tabs/rounded_tab_indicator.tsx";
import type { LivePageController } from "../room/live_page_controller.ts";
import { LabelledGoods } from "./labelled_goods.tsx";
import styles from "./live_goods_cart_panel.module.css";
import { LiveGoodsItemView } from "./live_goods_item_view.tsx";

/** Everything that the host sells in the room. */
export const openGoodsCart = (live: LivePageController) =>
  showAppGeneralDialog(<LiveGoodsCartPanel live={live} />, {
    name: "live_goods_cart",
    label: "购物车",
    barrierColour: "transparent",
  });

const tabBar = {
  height: 30,
  labelStyle: { color: "var(--text_secondary)", fontSize: 14 },
  selectedLabelStyle: { color: "var(--brand)", fontSize: 14 },
  indicator: <RoundedTabIndicator thickness={2} />,
};

function LiveGoodsCartPanel({ live }: { live: LivePageController }) {
  const { loaded, hasGoods } = useView(live.goods);
  const buyParams = { roomId: live.roomId, from: "live" };
  return (
    <div className={styles.panel}>
      <AppImage src="assets/images/live/live_cart_top.png" width={189} height={26} className={styles.top} />
      <div className={styles.body} data-has-labels={(loaded.data?.size ?? 0) > 1}>
        <PageStateView state={loaded.state} onRetry={() => loaded.startOver()}>
          {hasGoods ? (
            <LabelledGoods goods={loaded.data!} tabBar={tabBar}>
              {(item) => <LiveGoodsItemView item={item} buyParams={buyParams} />}
            </LabelledGoods>
          ) : (
            <PageEmptyView text="暂无商品" topSpacing={80} />
          )}
        </PageStateView>
      </div>
      <AppImage src="assets/images/live/live_cart_title.png" width={163} height={26} className={styles.top} />
    </div>
  );
}
