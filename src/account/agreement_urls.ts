import { Settings } from "../core/environment/settings.ts";

const agreementUrl = (page: string) => `${Settings.agreementBase}/${page}.html?from=app`;

const serviceAgreementUrl = agreementUrl("serviceAgreement");
const privacyPolicyUrl = agreementUrl("privacyPolicy");
export const minorPolicyUrl = agreementUrl("less18Policy");

/** What a user agrees to by paying. */
export const rechargeAgreement = { title: "用户充值协议", url: agreementUrl("payPolicy") };

/** What a user agrees to by signing in. */
export const loginAgreements = [
  { title: "服务协议", url: serviceAgreementUrl },
  { title: "隐私政策", url: privacyPolicyUrl },
] as const;
