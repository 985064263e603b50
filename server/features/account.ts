import { Refusal } from "../answers.ts";
import type { Backend } from "../backend.ts";
import { diamondsOf } from "../books.ts";
import { isVip } from "../library.ts";
import type { User } from "../users.ts";
import { timeText } from "../world/days.ts";
import { loginEndpoints } from "./login.ts";
import { membersService, serviceOf } from "./service_chats.ts";
import { CodePurpose, SmsCodes } from "./sms_codes.ts";
import { unreadNewsOf } from "./user_messages.ts";
import { VendorCodes } from "./vendor_codes.ts";

const realNameTip = "1、请填写本人的真实姓名和身份证号，提交后不能修改\n2、实名认证遇到问题，请联系在线客服";
const inviteCode = "SLH888";
/** How the app numbers a login by WeChat. */
const weChatType = 11;

/** Logging in, and what members see and change of their account. */
export function accountEndpoints(backend: Backend) {
  const { users } = backend;
  const smsCodes = new SmsCodes();
  const vendorCodes = new VendorCodes();
  loginEndpoints(backend, smsCodes, vendorCodes);

  backend.configure(() => ({
    app_start: [{ title: "realname_tips", content: JSON.stringify({ tip: realNameTip }) }],
  }));

  backend.on("/user/usr-do/userInfo", (_, caller) => userInfoOf(backend.member(caller)));

  backend.on("/user/usr-do/cancel", (_, caller) => users.remove(backend.member(caller)));

  backend.on("/user/app-auth/authList", (_, caller) => {
    const { weChat } = backend.member(caller);
    return weChat ? [{ type: weChatType, name: weChat.name }] : [];
  });

  backend.on("/user/app-auth/authBind", ({ wxCode }, caller) => {
    const user = backend.member(caller);
    const weChat = vendorCodes.weChatAccount(wxCode, caller);
    const owner = users.findBy((other) => other.weChat?.openId === weChat.openId);
    if (owner && owner !== user) throw new Refusal(400, "该微信已绑定其他账号");
    user.weChat = weChat;
  });

  backend.on("/user/app-auth/authUnBind", (_, caller) => {
    backend.member(caller).weChat = null;
  });

  backend.on("/user/app-auth/checkName", ({ name, cardNo, smsCode }, caller) => {
    const user = backend.member(caller);
    if (!/^\d{17}[\dX]$/i.test(cardNo)) throw new Refusal(400, "身份证号格式不正确");
    smsCodes.use(CodePurpose.realName, user.phone, smsCode);
    user.realName = name;
    user.cardId = `${cardNo.slice(0, 3)}***********${cardNo.slice(-4)}`;
  });

  backend.on("/user/usr-do/avatarUpdate", ({ avatar }, caller) => {
    backend.member(caller).avatar = avatar;
  });

  backend.on("/user/usr-do/nameUpdate", ({ name }, caller) => {
    const user = backend.member(caller);
    const width = String(name).replace(/\p{Script=Han}/gu, "中文").length;
    if (!/^[\p{Script=Han}a-z\d]+$/iu.test(name) || width > 12) throw new Refusal(400, "昵称不符合规则");
    user.name = name;
  });

  backend.on("/user/usr-do/bindExpert", (code, caller) => {
    const user = backend.member(caller);
    if (user.inviteCode) throw new Refusal(400, "您已绑定过邀请码");
    if (String(code).trim().toUpperCase() !== inviteCode) throw new Refusal(400, "邀请码不存在");
    user.inviteCode = inviteCode;
  });

  backend.on("/user/usr-do/bindSaler", (salesId, caller) => {
    const user = backend.member(caller);
    if (user.salesId !== "" && user.salesId !== salesId) throw new Refusal(400, "您已绑定其他客服");
    user.salesId = salesId;
  });
}

const { serviceName: csServiceName, serviceLogo: csServiceLogo } = serviceOf(membersService);

const userInfoOf = (user: User) => ({
  id: user.id,
  name: user.name,
  avatar: user.avatar,
  phone: user.phone,
  type: user.type,
  gold: diamondsOf(user),
  paoGold: diamondsOf(user),
  points: user.points,
  realName: user.realName,
  cardId: user.cardId,
  vip: isVip(user, Date.now()),
  vipType: user.vipType,
  vipTypeName: ["", "月卡会员", "季卡会员", "年卡会员"][user.vipType],
  vipEndTime: user.vipEnd ? timeText(user.vipEnd) : "",
  expertCode: user.inviteCode ? 1 : 0,
  ...unreadNewsOf(user),
  ...(isVip(user, Date.now()) && { csServiceId: membersService, csServiceName, csServiceLogo }),
});
