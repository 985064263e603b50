import { AppNetwork } from "../../core/net/api_client.ts";
import { ApiResponse } from "../../core/net/api_response.ts";
import { Session } from "../../core/session.ts";
import { showToastMessage } from "../../kit/toast.ts";
import { LoginResult } from "../user_models.ts";

/** What an SMS code is for. */
export const SmsPurpose = { login: 1, bindPhone: 2, realName: 3 } as const;
export type SmsPurpose = (typeof SmsPurpose)[keyof typeof SmsPurpose];

/** How the backend numbers a login by WeChat. */
export const weChatLoginType = 11;

const model = LoginResult;

/** True when the code is on its way. */
export async function sendSmsCode(purpose: SmsPurpose, phone: string): Promise<boolean> {
  const data = { code: purpose, phone };
  return (await AppNetwork.submit("/resource/rse-sms-do/sendCode", { data })).success;
}

export const loginBySmsCode = (smsCode: string, phone: string) =>
  AppNetwork.submit("/user/usr-do/login", { model, data: { smsCode, phone } });

export const loginByWeChatCode = (wxCode: string) =>
  AppNetwork.submit("/user/app-auth/authLogin", { model, data: { wxCode, loginType: weChatLoginType } });

export const loginByOneKeyToken = (tokenCode: string) =>
  AppNetwork.submit("/user/usr-do/login", { model, data: { tokenCode }, encrypted: false });

/** Without a user id the phone is bound to the user who is signed in. */
export async function bindPhoneBySmsCode(
  smsCode: string,
  phone: string,
  userId = Session.userId,
): Promise<ApiResponse<LoginResult>> {
  if (userId === "") {
    const text = "用户ID不能为空";
    showToastMessage(text);
    return ApiResponse.failed(-999, text);
  }
  return AppNetwork.submit("/user/usr-do/bindPhone", { model, data: { phone, smsCode, userId } });
}
