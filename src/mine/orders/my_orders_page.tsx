/*
 * Shows the user's diamond orders as a list under three kind tabs, with a filter button for the
 * kinds beyond them. A tab tap and a filter choice both end in the controller's `showType`, so
 * `controller.type` is the one place that says what is shown. The rows come from
 * `controller.orders` and are drawn as cards, whose taps lead to what was bought.
 */
import { useController } from "../../kit/use_controller.tsx";
import { BarAction } from "../../ui/bars/bar_action.tsx";
import { PlainPage } from "../../ui/bars/plain_page.tsx";
import { CurrentPart } from "../../ui/page_states/current_part.tsx";
import { LoadedPagesView } from "../../ui/page_states/loaded_pages_view.tsx";
import type { FooterTexts } from "../../ui/refresh_list/load_more_footer.tsx";
import styles from "./my_orders_page.module.css";
import { MyOrderCard } from "./order_card.tsx";
import { MyOrdersController } from "./order_controllers.ts";
import { type OrderType, orderKinds, orderTypeOf } from "./order_models.ts";

/**
 * The filter offers more kinds than these. After "vip" is chosen there, no tab equals
 * `controller.type`, so none is marked as selected.
 */
const tabs: readonly OrderType[] = ["all", "plan", "pack"];

const footer: FooterTexts = {
  idle: "上拉加载",
  release: "松开刷新",
  loading: "正在加载更多内容...",
  done: "加载完成",
  failed: "加载失败",
  noMore: "没有更多内容了",
  updated: "上次更新时间 %T",
};

/** With fewer orders one sees anyway that there are no more. */
const fewOrders = 8;

/** What the user has bought with diamonds. `type` is the kind of orders that is shown first. */
export function MyOrdersPage({ type }: { type?: number }) {
  // A missing `type` counts as 0, which `orderTypeOf` turns into "all". An unknown code gives
  // "all" too, so a bad number still opens a usable page.
  const controller = useController(MyOrdersController, () => new MyOrdersController(orderTypeOf(type ?? 0)));
  return (
    <PlainPage
      title="我的订单"
      scrolls={false}
      actions={<BarAction onTap={() => controller.pickOrderKind()}>筛选</BarAction>}
    >
      <div className={styles.tabs} role="tablist">
        {tabs.map((tab) => (
          <button
            key={tab}
            type="button"
            role="tab"
            aria-selected={tab === controller.type}
            onClick={() => controller.showType(tab)}
          >
            {orderKinds[tab].name}
          </button>
        ))}
      </div>
      <CurrentPart of={[controller.orders]} isLive={false}>
        <LoadedPagesView
          of={controller.orders}
          className={styles.list}
          emptyText="暂无订单"
          footer={controller.orders.rows.length < fewOrders ? { noMore: "" } : footer}
        >
          {(order) => <MyOrderCard order={order} />}
        </LoadedPagesView>
      </CurrentPart>
    </PlainPage>
  );
}
