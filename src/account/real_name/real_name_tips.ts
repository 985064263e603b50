import { AppConfigStore, configItemJsonMap } from "../../core/config/config_store.ts";
import { Container } from "../../kit/container.ts";

const usualTips =
  "1、每个证件只能绑定n个账号，超过绑定数量后，其他账户不可继续绑定\n2、实名认证遇到问题，请联系在线客服";

/** The rules that stand below the form. */
export function realNameTips(): string {
  const { tip } = configItemJsonMap(Container.find(AppConfigStore).findResource("realname_tips"));
  return typeof tip === "string" && tip !== "" ? tip : usualTips;
}
