/*
 * Holds a new user at the privacy terms until they agree. Agreeing stores the consent, starts the
 * logger and closes the route; declining ends the app where the platform allows it and otherwise
 * shows a toast. The two links open the full texts as web pages.
 */
import { loginAgreements } from "../../account/agreement_urls.ts";
import { AppLogger } from "../../core/log/app_logger.ts";
import { useRoute } from "../../kit/page_stack_view.tsx";
import { showToastMessage } from "../../kit/toast.ts";
import { openWebPage } from "../../pages/web_pages.ts";
import { BackButton } from "../../platform/back_button.ts";
import { storeAgreement } from "./agreement.ts";
import styles from "./agreement_page.module.css";

/**
 * Taken by position: the service agreement has to come first in `loginAgreements` and the privacy
 * policy second, or the links change places.
 */
const [serviceAgreement, privacyPolicy] = loginAgreements;

/** Asks a new user to agree before anything collects data. Only "同意" leads past it. */
export function AgreementPage() {
  const route = useRoute();
  const acceptAgreement = async () => {
    // The order matters: `hasAgreed()` must already be true when logging starts and the launch
    // goes on. If storing fails, the two steps below don't run and the page stays open.
    await storeAgreement();
    AppLogger.startAfterConsent();
    route.close();
  };
  return (
    <div className={styles.page}>
      <section className={styles.card}>
        <h1>使用须知</h1>
        <div className={styles.text}>
          <p>
            为了更好的保护您的权益以及履行监管要求，请您在使用前务必阅读
            <AgreementLink {...serviceAgreement} />和
            <AgreementLink {...privacyPolicy} />
            ，并特向您说明如下:
          </p>
          <p>1.为向您提供基本服务，我们会遵守正当、合法、必要的原则收集和使用必要的信息。</p>
          <p>
            2.基于您的授权，我们可能会收集和使用您的<strong>存储</strong>
            (缓存图片等数据，节省流量提升流畅度）<strong>设备信息</strong>保障帐号安全。
          </p>
          <p>3. 上述权限均不会默认或强制开启收集信息。</p>
          <p>4.我们己使用符合业界标准的安全防护措施保护您的个人信息。</p>
        </div>
        <button type="button" className={styles.agree} onClick={acceptAgreement}>
          同意
        </button>
        <button type="button" className={styles.decline} onClick={leaveApp}>
          不同意
        </button>
      </section>
    </div>
  );
}

const AgreementLink = ({ title, url }: { title: string; url: string }) => (
  <button type="button" className={styles.link} onClick={() => openWebPage({ title, url })}>
    《{title}》
  </button>
);

/** Where a program can't end itself, the page stays. */
function leaveApp(): void {
  if (BackButton.canLeaveApp) BackButton.leaveApp();
  else showToastMessage("同意后才能使用赛澜汇");
}
