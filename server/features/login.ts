import { Refusal } from "../answers.ts";
import type { Backend } from "../backend.ts";
import type { User } from "../users.ts";
import { CodePurpose, type SmsCodes } from "./sms_codes.ts";
import { phoneIdOf, type VendorCodes } from "./vendor_codes.ts";

/** Logging in by SMS code, by the SIM card's number and by WeChat. */
export function loginEndpoints(backend: Backend, smsCodes: SmsCodes, vendorCodes: VendorCodes) {
  const { users } = backend;

  // An account without a phone gets no token: binding one comes first.
  const resultFor = (user: User, first: boolean) => ({
    userId: user.id,
    token: user.phone ? users.signIn(user) : "",
    phone: user.phone,
    first,
  });

  backend.on("/resource/rse-sms-do/sendCode", ({ code: purpose, phone }) =>
    smsCodes.send(purpose, readPhone(phone)),
  );
  backend.control(
    "GET /demo/codes",
    "the SMS codes nobody has used yet, by purpose (1 login, 2 binding a phone, 3 real name) and phone",
    () => smsCodes.unused(),
  );

  backend.on("/user/usr-do/login", ({ phone, smsCode, tokenCode }, caller) => {
    const number = tokenCode ? vendorCodes.simNumber(tokenCode, caller) : readPhone(phone);
    if (!tokenCode) smsCodes.use(CodePurpose.login, number, smsCode);
    const known = users.findBy((user) => user.phone === number);
    return resultFor(known ?? users.create({ phone: number }), !known);
  });

  backend.on("/user/app-auth/authLogin", ({ wxCode }, caller) => {
    const weChat = vendorCodes.weChatAccount(wxCode, caller);
    const known = users.findBy((user) => user.weChat?.openId === weChat.openId);
    const user = known ?? users.create({ name: weChat.name, weChat });
    return resultFor(user, !user.phone);
  });

  backend.on("/user/usr-do/bindPhone", ({ phone, smsCode, userId }, caller) => {
    const user = users.find(userId);
    const isNewcomer = user?.phone === "" && user.weChat?.openId === phoneIdOf(caller);
    if (!user || (caller.userId !== userId && !isNewcomer))
      throw new Refusal(403, "请重新登录后再绑定手机号");
    const number = readPhone(phone);
    smsCodes.use(CodePurpose.bindPhone, number, smsCode);
    const owner = users.findBy((other) => other.phone === number);
    if (owner && owner !== user) {
      if (!isNewcomer || owner.weChat) throw new Refusal(400, "该手机号已绑定其他账号");
      // The newcomer turns out to have an account already: WeChat leads there from now on.
      owner.weChat = user.weChat;
      users.remove(user);
      return resultFor(owner, false);
    }
    user.phone = number;
    return resultFor(user, false);
  });
}

/** People type a number with blanks, dashes and the country's code. */
function readPhone(phone: string): string {
  return phone.replace(/\D/g, "").replace(/^86(?=1\d{10}$)/, "");
}
