import { useRouteOf } from "../../core/navigation/page_opener.ts";
import { useController } from "../../kit/use_controller.tsx";
import { openLogin } from "../../pages/account_pages.ts";
import { CloseAppBar } from "../../ui/bars/common_app_bar.tsx";
import { AgreementRow } from "../../ui/controls/agreement_row.tsx";
import { assetUrl } from "../../ui/images/asset_url.ts";
import { loginAgreements } from "../agreement_urls.ts";
import styles from "./login_page.module.css";
import { LoginPageController } from "./login_page_controller.ts";
import { PhoneForm } from "./phone_form.tsx";

export function LoginPage() {
  const route = useRouteOf(openLogin);
  const controller = useController(LoginPageController, () => new LoginPageController(route));
  const View = controller.viewType === "mobile" ? PhoneView : StartView;
  return (
    <div className={styles.page}>
      <CloseAppBar onClose={() => route.close()} />
      <View controller={controller} />
    </div>
  );
}

interface ViewProps {
  controller: LoginPageController;
}

const StartView = ({ controller }: ViewProps) => (
  <>
    <div className={styles.welcome}>
      <img src={assetUrl("assets/images/common/logo_small.png")} alt="" width={80} height={80} />
      <h1 className={styles.slogan}>登录发现更多精彩</h1>
    </div>
    <div className={styles.ways}>
      <button type="button" className={styles.wechat} onClick={() => controller.login("weChat")}>
        微信登录
      </button>
      <button type="button" className={styles.phone} onClick={() => controller.showPhoneForm()}>
        手机号登录
      </button>
      <Agreements controller={controller} />
    </div>
    <div className={styles.bottom}>
      <OneKeyButton controller={controller} />
    </div>
  </>
);

const PhoneView = ({ controller }: ViewProps) => (
  <>
    <PhoneForm
      title="登录发现更多精彩"
      note="未注册的手机号验证通过后将自动注册"
      phone={controller.phoneInput}
      onPhone={(text) => controller.enterPhone(text)}
      onNext={() => controller.login("mobile")}
    />
    <div className={styles.below}>
      <Agreements controller={controller} />
      <OneKeyButton controller={controller} />
    </div>
    <div className={styles.bottom}>
      其他登录方式
      <button type="button" aria-label="微信登录" onClick={() => controller.login("weChat")}>
        <img src={assetUrl("assets/images/login/login_wechat.png")} alt="" width={44} height={44} />
      </button>
    </div>
  </>
);

const Agreements = ({ controller }: ViewProps) => (
  <AgreementRow
    agreements={loginAgreements}
    agreed={controller.agreed}
    onChange={(agreed) => controller.setAgreed(agreed)}
  />
);

const OneKeyButton = ({ controller }: ViewProps) =>
  controller.oneKeyAvailable && (
    <button type="button" className={styles.one_key} onClick={() => controller.login("verify")}>
      手机号一键登录
    </button>
  );
