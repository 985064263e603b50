import { useRef } from "react";
import { rechargeAgreement } from "../../account/agreement_urls.ts";
import { useUserService } from "../../account/user_service.ts";
import { MarketingPositionTag } from "../../core/config/marketing_position.ts";
import { useController } from "../../kit/use_controller.tsx";
import { openAccountDetail } from "../../pages/wallet_pages.ts";
import { hideKeyboard } from "../../platform/keyboard.ts";
import { BackArrowButton } from "../../ui/bars/back_arrow_button.tsx";
import { AgreementRow } from "../../ui/controls/agreement_row.tsx";
import { formatDecimal2 } from "../../ui/format/numbers.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import { AppTextInput } from "../../ui/inputs/app_text_input.tsx";
import { ScrollArea } from "../../ui/lists/scroll_area.tsx";
import { PageBannerSlot } from "../../ui/marketing/page_banner_slot.tsx";
import { useKeptCurrent } from "../../ui/use_kept_current.ts";
import { useLightStatusBar } from "../../ui/use_light_status_bar.ts";
import { RechargeController } from "./recharge_controller.ts";
import styles from "./recharge_page.module.css";
import type { RechargeProduct } from "./recharge_products.ts";

type Props = { controller: RechargeController };

/** Where users buy diamonds. */
export function RechargePage() {
  const controller = useController(RechargeController, () => new RechargeController());
  const bar = useRef<HTMLElement>(null);
  useLightStatusBar(bar);
  return (
    <div ref={useKeptCurrent(controller.balance)} className={styles.page}>
      <header ref={bar} className={styles.bar}>
        <BackArrowButton />
        <h1>充值中心</h1>
        <button type="button" onClick={() => openAccountDetail()}>
          明细
        </button>
      </header>
      <ScrollArea controller={controller.scroll}>
        {/* biome-ignore lint/a11y: a tap beside the field only puts the keyboard away */}
        <div onClick={({ target }) => target instanceof HTMLInputElement || hideKeyboard()}>
          <Balance />
          <div className={styles.card}>
            <CustomAmount controller={controller} />
            <Products controller={controller} />
            <PageBannerSlot className={styles.banner} page={MarketingPositionTag.recharge} />
            <div className={styles.agreement}>
              <AgreementRow
                lead="充值即代表您已同意"
                agreements={[rechargeAgreement]}
                agreed={controller.agreementAccepted}
                onChange={() => controller.toggleAgreement()}
              />
            </div>
            <h2 className={styles.tips_title}>温馨提示</h2>
            <p className={styles.tips}>{controller.tips}</p>
          </div>
        </div>
      </ScrollArea>
    </div>
  );
}

function Balance() {
  const { user } = useUserService();
  return (
    <div className={styles.balance}>
      <strong>{user ? user.paoGold.toFixed(2) : "--"}</strong>
      余额
      <AppImage
        className={styles.diamond}
        src="assets/images/wallet/recharge_center_diamond.png"
        width={88}
        height={77}
      />
    </div>
  );
}

const CustomAmount = ({ controller }: Props) => (
  <>
    <h2 className={styles.heading}>红钻充值</h2>
    <div className={styles.custom}>
      <AppTextInput
        aria-label="充值金额"
        inputMode="numeric"
        placeholder="自定义充值金额1~9999元"
        value={controller.customAmount}
        onChange={(text) => controller.enterAmount(text)}
      />
      <button type="button" onClick={() => controller.buyCustomAmount()}>
        充值
      </button>
    </div>
  </>
);

function Products({ controller }: Props) {
  if (controller.products.length === 0 && controller.couldNotLoad) {
    return (
      <button type="button" className={styles.retry} onClick={() => controller.retryProducts()}>
        充值套餐加载失败，轻触重新加载
      </button>
    );
  }
  return (
    <div className={styles.products}>
      {controller.products.map((product) => (
        <Product key={product.id} product={product} controller={controller} />
      ))}
    </div>
  );
}

const Product = ({ product, controller }: Props & { product: RechargeProduct }) => (
  <button
    type="button"
    aria-pressed={product.id === controller.selectedProduct?.id}
    onClick={() => controller.buyProduct(product)}
  >
    <span className={styles.gold}>
      {product.gold}
      <small>钻</small>
    </span>
    <span className={styles.price}>¥{formatDecimal2(product.payAmt)}</span>
  </button>
);
