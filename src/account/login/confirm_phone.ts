import { showToastMessage } from "../../kit/toast.ts";
import { showCaptchaDialog } from "./captcha_dialog.tsx";
import { isValidPhone } from "./phone_number.ts";
import type { SmsCodeRequest } from "./sms_code_controller.ts";
import { showSmsCodePage } from "./sms_code_page.tsx";

/** Leads through the picture code and the SMS code. True when the phone's owner is signed in, or the phone bound. */
export async function confirmPhone(request: SmsCodeRequest): Promise<boolean> {
  if (!isValidPhone(request.phone)) {
    showToastMessage("请输入正确手机号");
    return false;
  }
  return (await showCaptchaDialog(request.phone)) && (await showSmsCodePage(request));
}
