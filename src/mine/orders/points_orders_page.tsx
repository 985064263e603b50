/*
 * Lists the orders paid with 紫钻, with the cards and styles of the diamond orders but without tabs.
 * The kind is changed through the filter alone, and the controller then starts the list over.
 */
import { useController } from "../../kit/use_controller.tsx";
import { openExpert } from "../../pages/expert_pages.ts";
import { BarAction } from "../../ui/bars/bar_action.tsx";
import { PlainPage } from "../../ui/bars/plain_page.tsx";
import { CurrentPart } from "../../ui/page_states/current_part.tsx";
import { LoadedPagesView } from "../../ui/page_states/loaded_pages_view.tsx";
import styles from "./my_orders_page.module.css";
import { MyOrderCard } from "./order_card.tsx";
import { PointsOrdersController } from "./order_controllers.ts";

/** What the user has bought with 紫钻. */
export function PurpleDiamondOrdersPage() {
  const controller = useController(PointsOrdersController, () => new PointsOrdersController());
  // A tap on a card opens the seller here, not what was bought, so `typePath` plays no part. An
  // order with an empty `id` ignores the tap.
  return (
    <PlainPage
      title="紫钻订单"
      scrolls={false}
      actions={<BarAction onTap={() => controller.pickRecordKind()}>筛选</BarAction>}
    >
      <CurrentPart of={[controller.orders]} isLive={false}>
        <LoadedPagesView of={controller.orders} className={styles.list} emptyText="暂无订单信息">
          {(order) => (
            <MyOrderCard order={order} onOpen={() => order.id && openExpert({ expertId: order.id })} />
          )}
        </LoadedPagesView>
      </CurrentPart>
    </PlainPage>
  );
}
