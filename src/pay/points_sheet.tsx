import { UserService, useUserService } from "../account/user_service.ts";
import { AppConfigStore } from "../core/config/config_store.ts";
import { AppRouter } from "../core/navigation/app_router.ts";
import { AppNetwork } from "../core/net/api_client.ts";
import { type ApiResponse, isGone, wantsRealName } from "../core/net/api_response.ts";
import { showFailure } from "../core/net/error_text.ts";
import { Session } from "../core/session.ts";
import { Container } from "../kit/container.ts";
import { Controller } from "../kit/controller.ts";
import { useRoute } from "../kit/page_stack_view.tsx";
import { showToastMessage } from "../kit/toast.ts";
import { useController } from "../kit/use_controller.tsx";
import { formatDecimal2 } from "../ui/format/numbers.ts";
import { AppImage } from "../ui/images/app_image.tsx";
import { OpenPayments, openOutcomeText } from "./open_payments.ts";
import { openSheetToPay } from "./open_sheet.ts";
import { isBoughtBefore } from "./pay_api.ts";
import { PayConfirmBar } from "./pay_sheet/pay_confirm_bar.tsx";
import { SheetTitle } from "./pay_sheet/pay_price_summary_view.tsx";
import styles from "./pay_sheet/pay_sheet.module.css";
import { useStayOpenWhile } from "./pay_sheet/use_stay_open.ts";
import type { PayResultType } from "./pay_types.ts";
import { isOpen } from "./pending_payment.ts";
import { fetchNewestRecordId } from "./wallet/wallet_records.ts";

/** What is paid with 紫钻. These are `points` in the code, except in a few names with "dou" or "PurpleDiamond". */
export interface PointsGoods {
  goodId: number;
  points: number;
  /** 1 a plan, 2 a pack. */
  type?: number;
  /** Of a pack: the number of its duration. */
  goodType?: number;
}

/** `checkIsBought` looks whether the user has it by now; null when nobody can tell. */
type CheckIsBought = () => Promise<boolean | null>;

/** Lets the user pay with 紫钻. */
export const showPointsSheet = (goods: PointsGoods, checkIsBought: CheckIsBought): Promise<PayResultType> =>
  openSheetToPay("dou_pay", <PaySheetPage goods={goods} checkIsBought={checkIsBought} />);

const createPointsOrder = ({ type = 1, ...goods }: PointsGoods): Promise<ApiResponse<unknown>> =>
  AppNetwork.post("/activity/app-point/order", { data: { ...goods, type }, encrypted: false });

export class PurpleDiamondPayController extends Controller {
  readonly orders = this.single();

  constructor(
    private readonly goods: PointsGoods,
    private readonly checkIsBought: CheckIsBought,
    private readonly finish: (result: PayResultType) => void,
  ) {
    super();
  }

  override onInit(): void {
    this.own(Session.whenUserLeaves(() => this.finish("cancel")));
    void Container.find(UserService).loadUserInfo();
  }

  /** An order that is on its way can't be called back. */
  cancel(): void {
    if (!Container.find(OpenPayments).isOrdering) this.finish("cancel");
  }

  async confirm(): Promise<void> {
    const confirming = this.orders.run(() => this.order());
    this.notify();
    await confirming;
    this.notify();
  }

  /** Looks first: it may have been bought in another window, or by the last order. */
  private async order(): Promise<void> {
    const payments = Container.find(OpenPayments);
    const { goodId, type = 1, points } = this.goods;
    const thing = { type: "points", id: `${type}-${goodId}`, price: points };
    // The page that sells it tells him.
    const isBought = await this.checkIsBought();
    if (this.isClosed) return;
    if (isBought) return this.finish(payments.settleBought(thing) ? "success" : "cancel");
    if (!(await payments.mayPayAgain(thing)) || this.isClosed) return;
    const since = await fetchNewestRecordId({ inPoints: true });
    if (this.isClosed) return;
    const send = () => createPointsOrder(this.goods);
    const { outcome, reply } = await payments.order(this, { ...thing, since, inPoints: true, send });
    if (this.isClosed) return;
    if (outcome === "paid") this.finish("success");
    else if (isOpen(outcome)) showToastMessage(openOutcomeText);
    else if (!wantsRealName(reply)) this.onRefused(reply);
  }

  private onRefused(reply: ApiResponse<unknown>): void {
    showFailure(reply);
    if (isBoughtBefore(reply) || isGone(reply)) this.finish("cancel");
    else void Container.find(UserService).loadUserInfo(); // some may have been spent elsewhere
  }
}

/** What something costs in 紫钻, and what there is of them. Closes with a `PayResultType`. */
function PaySheetPage({ goods, checkIsBought }: { goods: PointsGoods; checkIsBought: CheckIsBought }) {
  const route = useRoute();
  const { user } = useUserService();
  const controller = useController(
    PurpleDiamondPayController,
    () => new PurpleDiamondPayController(goods, checkIsBought, route.close),
  );
  useStayOpenWhile(controller, () => Container.find(OpenPayments).isOrdering);
  return (
    <div className={styles.sheet}>
      <SheetTitle text="紫钻支付" onClose={() => controller.cancel()} />
      <header className={styles.summary}>
        <p className={styles.amount}>
          {formatDecimal2(goods.points)}
          <small>紫钻</small>
        </p>
      </header>
      <div className={styles.row}>
        紫钻余额
        <span className={styles.value}>{user ? formatDecimal2(user.points) : "--"}</span>
      </div>
      <ActivityRow />
      <PayConfirmBar isBusy={controller.orders.isRunning} onConfirm={() => controller.confirm()} />
    </div>
  );
}

/** How one comes by more of them, when the editors say so. */
function ActivityRow() {
  const activity = Container.find(AppConfigStore).findConfig("pay_activity_info");
  if (!activity?.extInfo) return null;
  return (
    <button
      type="button"
      className={styles.row}
      disabled={activity.href === ""}
      onClick={() => AppRouter.pushJson(activity.href, { parameters: { title: activity.title } })}
    >
      <span className={styles.reduced}>{activity.extInfo}</span>
      <AppImage src="assets/images/common/arrow/arrow_right_red.png" width={14} />
    </button>
  );
}
