/*
 * Holds the state behind both order pages: the chosen kind and the pages of orders loaded for it.
 * The base class does the loading, reloading and filtering; the subclasses supply the request, its
 * page size and the kinds on offer. Choosing a kind sets `type` and then starts the list over, and
 * the request reads `type` when it is made.
 */
import { PageTrailService } from "../../core/navigation/page_trail.ts";
import { PageType } from "../../core/navigation/page_type.ts";
import { BoughtContent } from "../../expert/plans/bought_content.ts";
import { Controller } from "../../kit/controller.ts";
import { showOptionPicker } from "../../ui/dialogs/option_picker.tsx";
import { LoadedPages } from "../../ui/page_states/loaded_pages.ts";
import { type MyOrderEntity, type OrderType, orderKinds, orderTypes } from "./order_models.ts";
import { fetchMyOrders, fetchPointsOrders, orderPageSize, pointsOrderPageSize } from "./orders_api.ts";

/** The user's orders of one kind, or of all. */
abstract class OrdersController extends Controller {
  readonly orders: LoadedPages<MyOrderEntity>;

  constructor(
    fetch: typeof fetchMyOrders | typeof fetchPointsOrders,
    pageSize: number,
    public type: OrderType = "all",
  ) {
    super();
    // The closure reads `this.type` at each request instead of keeping the first value, so one
    // `LoadedPages` serves all kinds. `pageSize` must be the size that `fetch` asks for.
    this.orders = this.own(
      new LoadedPages<MyOrderEntity>(
        (page) => fetch(page, this.type),
        () => this.notify(),
        { rowKey: ({ orderId }) => orderId, pageSize },
      ),
    );
  }

  override onInit(): void {
    // An order that is renewed from here has another end.
    this.own(BoughtContent.purchases.on(() => this.orders.reload()));
    void this.orders.load();
  }

  /**
   * The order matters: `startOver` before the assignment could still ask for the old kind.
   */
  showType(type: OrderType): void {
    this.type = type;
    this.orders.startOver();
  }

  /** Lets the user choose one of these types. */
  protected async pickType(types: readonly OrderType[]): Promise<void> {
    const names = types.map((type) => orderKinds[type].name);
    // The picker answers with a position in `names`, which runs parallel to `types`; the current
    // kind is passed along as its position.
    const index = await showOptionPicker(names, types.indexOf(this.type));
    // 0 is a real choice, "all", so the test is for undefined and not for a falsy value.
    if (index !== undefined) this.showType(types[index]!);
  }
}

export class MyOrdersController extends OrdersController {
  constructor(type?: OrderType) {
    super(fetchMyOrders, orderPageSize, type);
  }

  override onInit(): void {
    PageTrailService.recordPage(PageType.order);
    super.onInit();
  }

  /**
   * Ends what `recordPage` began in `onInit`; both must name the same page type.
   */
  override onClose(): void {
    PageTrailService.leave(PageType.order);
  }

  pickOrderKind(): Promise<void> {
    return this.pickType(orderTypes);
  }
}

/** What was paid with 紫钻. */
export class PointsOrdersController extends OrdersController {
  constructor() {
    super(fetchPointsOrders, pointsOrderPageSize);
  }

  pickRecordKind(): Promise<void> {
    // A shorter list than `orderTypes`, in the order in which the picker shows it.
    return this.pickType(["all", "plan", "pack"]);
  }
}
