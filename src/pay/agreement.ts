/*
 * Opens the recharge agreement inside the app, under its own title.
 */
import { openWebPage } from "../pages/web_pages.ts";
import { rechargeAgreementUrl } from "../user/account/agreement_urls.ts";

export const openRechargeAgreement = () => openWebPage({ url: rechargeAgreementUrl, title: "用户充值协议" });
