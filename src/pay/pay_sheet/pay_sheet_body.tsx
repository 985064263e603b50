/*
 * Builds the middle rows of the pay sheet: staff discount, coupons, balance and sale code. The
 * kind of sale and the request decide which rows are considered, and two of them also need a
 * notice from the app's configuration. The rows keep no state of their own: they read the
 * controller, and taps and typing go back to it. The coupon row can also lead out of the payment,
 * to the VIP centre.
 */
import { isUsable } from "../../account/coupons/coupon_models.ts";
import { useUserService } from "../../account/user_service.ts";
import { AppConfigStore } from "../../core/config/config_store.ts";
import { Container } from "../../kit/container.ts";
import { useView } from "../../kit/use_controller.tsx";
import { openVipCentre } from "../../pages/vip_pages.ts";
import { showConfirmSheet } from "../../ui/dialogs/confirm_sheet.tsx";
import { formatDecimal2 } from "../../ui/format/numbers.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import { AppTextInput } from "../../ui/inputs/app_text_input.tsx";
import { amountDue, fromCents } from "../amounts.ts";
import { useDiamondUnit } from "../diamond_unit.ts";
import type { PayController } from "../pay_controller.ts";
import { PayOrderType, saleKinds } from "../pay_types.ts";
import { showCouponPicker } from "./coupon_picker_sheet.tsx";
import styles from "./pay_sheet.module.css";

type Props = { controller: PayController };

/** What lowers the price and what there is to pay it with. */
export function PaySheetBody({ controller }: Props) {
  const { type, kefuId } = controller.request;
  // A request with a kefuId gets the staff discount row and loses the sale code, even if its kind
  // takes one. Coupons that are present get their row whatever the kind says.
  const { takesCoupon, takesSaleCode, showsBalance } = saleKinds[type];
  return (
    <>
      {kefuId !== undefined && <StaffDiscountRow controller={controller} />}
      {(takesCoupon || controller.coupons.length > 0) && <CouponRow controller={controller} />}
      {showsBalance && <BalanceRow controller={controller} />}
      {takesSaleCode && kefuId === undefined && <SaleCodeRow controller={controller} />}
    </>
  );
}

/**
 * Gives the rule with this id, or undefined if there is none or its notice is empty. Callers take
 * undefined as a sign to leave their row out.
 */
function useNotice(id: string) {
  const { noticeRules } = useView(Container.find(AppConfigStore));
  return noticeRules.find((rule) => rule.id === id && rule.notice !== "");
}

function StaffDiscountRow({ controller }: Props) {
  const { message } = controller.freeAmount;
  // The hook has to stay first in this condition. Behind the check of message it would be skipped
  // in some renders, which breaks React's order of hooks.
  if (!useNotice("kefu") || typeof message !== "string") return null;
  return (
    <div className={styles.row}>
      优惠
      <span className={styles.reduced}>{message}</span>
    </div>
  );
}

/**
 * The VIP offer takes the place of the coupon summary, but the label beside it still opens the
 * picker, where coupons that can't be used show their reasons.
 */
function CouponRow({ controller }: Props) {
  const offersVip = useVipOffer(controller);
  return (
    <div className={styles.row}>
      <button type="button" className={styles.choice} onClick={() => showCouponPicker(controller)}>
        优惠券
        {!offersVip && <CouponChoice controller={controller} />}
      </button>
      {offersVip && (
        <button type="button" className={styles.vip} onClick={() => leaveForVip(controller)}>
          开通VIP 得更多优惠
        </button>
      )}
    </div>
  );
}

const nothingUsable = ({ areCouponsLost }: PayController) =>
  areCouponsLost ? "优惠券加载失败" : "暂无可用优惠券";

const countUsable = ({ coupons }: PayController) => coupons.filter(isUsable).length;

/** Who has no coupon for these is told of another way to pay less. */
function useVipOffer(controller: PayController): boolean {
  const { user } = useUserService();
  const { isVipConfigOn } = useView(Container.find(AppConfigStore));
  const { type } = controller.request;
  const isForVip = type === PayOrderType.model || type === PayOrderType.cycle;
  // After a failed load nobody knows whether the buyer has a coupon, so he is treated as if he
  // might and gets no offer.
  const mayHaveCoupon = controller.areCouponsLost || countUsable(controller) > 0;
  // A user who isn't there counts as one without VIP.
  return isForVip && isVipConfigOn && !user?.vip && !mayHaveCoupon;
}

function leaveForVip(controller: PayController) {
  // The payment is cancelled before the VIP centre opens, so whoever waits for the sheet gets its
  // result and doesn't wait for that page.
  controller.cancel();
  void openVipCentre();
}

function CouponChoice({ controller }: Props) {
  const unit = useDiamondUnit();
  const coupon = controller.selectedCoupon;
  // Matters when nothing is selected: two usable coupons and one that isn't give "2张优惠券可用". With
  // none usable the text tells a failed load from an empty purse.
  const usable = countUsable(controller);
  return (
    <>
      {coupon ? (
        <span className={styles.reduced}>
          <span className={styles.tag}>{coupon.name}</span>-{formatDecimal2(coupon.gold)}
          {unit}
        </span>
      ) : (
        <span className={usable > 0 ? styles.value : styles.nothing}>
          {usable > 0 ? `${usable}张优惠券可用` : nothingUsable(controller)}
        </span>
      )}
      <AppImage className={styles.arrow} src="assets/images/common/arrow/arrow_right.png" width={20} />
    </>
  );
}

function BalanceRow({ controller }: Props) {
  const unit = useDiamondUnit();
  const { bill } = controller;
  const due = amountDue(bill);
  // Until the balance is known a dash stands in for it, since a 0 would read as an empty account,
  // and the shortfall is held back too. A balance of 10 against a price of 30 shows 10 and asks
  // for 20 more.
  return (
    <div className={styles.row}>
      余额
      <span className={styles.value}>
        {controller.isBalanceKnown ? formatDecimal2(fromCents(bill.available)) + unit : "--"}
        {controller.isBalanceKnown && due > 0 && `(需充值${formatDecimal2(fromCents(due))}${unit})`}
      </span>
    </div>
  );
}

function SaleCodeRow({ controller }: Props) {
  // Without a notice the whole row goes, input included, even for a sale that takes a code.
  const rule = useNotice("saleCode");
  if (!rule) return null;
  // A rule with an empty toast has nothing to explain, so the tap does nothing.
  const explain = () =>
    rule.toast !== "" &&
    showConfirmSheet({ title: "提示", content: rule.toast, cancelText: "取消", confirmText: "知道了" });
  return (
    <div className={styles.row}>
      口令码
      <button type="button" className={styles.notice} onClick={explain}>
        {rule.notice}
        <AppImage src="assets/images/plan/tag/plan_tips.png" width={12} />
      </button>
      <AppTextInput
        className={styles.sale_code}
        aria-label="口令码"
        placeholder="请输入您的口令码"
        value={controller.saleCode}
        onChange={(code) => controller.enterSaleCode(code)}
      />
    </div>
  );
}
