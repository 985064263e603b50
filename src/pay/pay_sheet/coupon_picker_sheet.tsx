/*
 * Opens a dialog that lists a purchase's coupons and lets the buyer pick one. The choices object
 * passed in is the shared state: the sheet watches it through useView, and a tap writes the pick
 * back with selectCoupon before the dialog's route is closed. The close carries no result, so the
 * opener learns of the pick from that same object. Each row works out for itself whether its
 * coupon may be tapped and which note goes under it.
 */
import { CouponFace } from "../../account/coupons/coupon_face.tsx";
import { type CouponModel, isUsable } from "../../account/coupons/coupon_models.ts";
import { useRoute } from "../../kit/page_stack_view.tsx";
import { useView } from "../../kit/use_controller.tsx";
import { AppImage } from "../../ui/images/app_image.tsx";
import { showAppGeneralDialog } from "../../ui/overlay/app_overlays.tsx";
import { useDialogTitleId } from "../../ui/overlay/overlay.tsx";
import { PageEmptyView } from "../../ui/page_states/state_views.tsx";
import type { PayChoices } from "../pay_choices.ts";
import styles from "./coupon_picker_sheet.module.css";

export const showCouponPicker = (choices: PayChoices) =>
  showAppGeneralDialog(<CouponPickerSheet choices={choices} />, {
    background: "var(--surface)",
    cornerRadius: 8,
  });

/** The coupons for a purchase, also those that can't be used for it, with the reason. */
function CouponPickerSheet({ choices }: { choices: PayChoices }) {
  const { coupons, selectedCoupon } = useView(choices);
  const route = useRoute();
  const choose = (coupon: CouponModel) => {
    choices.selectCoupon(coupon);
    route.close();
  };
  // An empty list has two readings, and areCouponsLost tells a failed load from a buyer without
  // coupons. Rows are keyed by position, so coupons that share an id still get a row each, while
  // the selected mark goes by id.
  return (
    <div className={styles.sheet}>
      <h2 id={useDialogTitleId()} className={styles.title}>
        选择优惠券
      </h2>
      <div className={styles.list}>
        {coupons.length === 0 && (
          <PageEmptyView
            text={choices.areCouponsLost ? "优惠券加载失败" : "暂无可用优惠券"}
            topSpacing={80}
          />
        )}
        {coupons.map((coupon, index) => (
          <CouponChoiceRow
            // biome-ignore lint/suspicious/noArrayIndexKey: what is worth money is never left out
            key={index}
            coupon={coupon}
            isSelected={coupon.id === selectedCoupon?.id}
            onChoose={() => choose(coupon)}
          />
        ))}
      </div>
    </div>
  );
}

interface CouponChoiceRowProps {
  coupon: CouponModel;
  isSelected: boolean;
  onChoose: () => void;
}

function CouponChoiceRow({ coupon, isSelected, onChoose }: CouponChoiceRowProps) {
  const canBeUsed = isUsable(coupon);
  // Without a reason this stays falsy, so the row shows no note instead of a bare prefix.
  const reason = coupon.reason && `不可用原因：${coupon.reason}`;
  // A coupon that can't be used gives its reason in place of its remark. Its button is disabled
  // too, so onChoose can't be reached by a tap.
  const note = canBeUsed ? coupon.remark : reason;
  const check = isSelected ? "check_circle_selected_red" : "check_circle_unSelected";
  return (
    <button
      type="button"
      className={styles.coupon}
      disabled={!canBeUsed}
      aria-pressed={isSelected}
      onClick={onChoose}
    >
      <span className={styles.line}>
        <CouponFace coupon={coupon} isUsable={canBeUsed} />
        <span className={styles.texts}>
          {coupon.name}
          <small>有效期至{coupon.endTime}</small>
        </span>
        <span className={styles.check}>
          <AppImage src={`assets/images/common/check/${check}.png`} width={20} />
        </span>
      </span>
      {note && <span className={styles.note}>{note}</span>}
    </button>
  );
}
