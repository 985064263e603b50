import { useController } from "../../kit/use_controller.tsx";
import { BarAction } from "../../ui/bars/bar_action.tsx";
import { PlainPage } from "../../ui/bars/plain_page.tsx";
import { CurrentPart } from "../../ui/page_states/current_part.tsx";
import { LoadedPagesView } from "../../ui/page_states/page_state_view.tsx";
import styles from "./my_orders_page.module.css";
import { MyOrderCard } from "./order_card.tsx";
import { MyOrdersController } from "./order_controllers.ts";
import { type OrderType, orderKinds, orderTypeOf } from "./order_models.ts";

const tabs: readonly OrderType[] = ["all", "plan", "pack"];

/** What the user has bought with diamonds. `type` is the kind of orders that is shown first. */
export function MyOrdersPage({ type }: { type?: number }) {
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
        <LoadedPagesView of={controller.orders} className={styles.list} emptyText="暂无订单">
          {(order) => <MyOrderCard order={order} />}
        </LoadedPagesView>
      </CurrentPart>
    </PlainPage>
  );
}
