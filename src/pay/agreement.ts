import { AppRouter } from "../core/navigation/app_router.ts";
import { rechargeAgreementUrl } from "../user/account/agreement_urls.ts";

export const openRechargeAgreement = () =>
  AppRouter.push("/customModel", { url: rechargeAgreementUrl, title: "用户充值协议" });
