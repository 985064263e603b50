import { int, record, rowsOf, text } from "../../core/json/schema.ts";
import { AppNetwork } from "../../core/net/api_client.ts";
import { weChatLoginType } from "../login/login_api.ts";

/** An account elsewhere that signs in here. */
const AuthRecord = record({ name: text, type: int });

export const fetchAuthList = () => AppNetwork.post("/user/app-auth/authList", { model: rowsOf(AuthRecord) });

export const bindWeChat = (wxCode: string) =>
  AppNetwork.submit("/user/app-auth/authBind", { data: { wxCode, loginType: weChatLoginType } });

export const unbindWeChatRequest = () =>
  AppNetwork.submit("/user/app-auth/authUnBind", { data: weChatLoginType });
