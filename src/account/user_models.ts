import {
  anyAsDecimal,
  bool,
  decimal,
  emptyIfUnreadable,
  type Infer,
  int,
  optional,
  record,
  text,
} from "../core/json/schema.ts";

/** The newest unread message of the message centre. */
const UserUnreadNotice = record({
  content: text,
  createTime: text,
  logo: text,
  name: text,
  path: text,
  type: int,
  type1: int,
  type2: int,
});

export const UserInfoModel = record({
  id: text,
  name: text,
  avatar: text,
  phone: text,
  type: decimal,
  gold: decimal,
  /** The diamonds in the wallet. */
  paoGold: anyAsDecimal,
  avatarUpdateDays: decimal,
  realName: text,
  cardId: text,
  vip: bool,
  vipType: int,
  vipTypeLogo: text,
  vipTypeName: text,
  vipEndTime: text,
  kfWechat: text,
  kfWechatName: text,
  kfWechatLogo: text,
  kfPop: bool,
  points: decimal,
  unReadMsg: int,
  csServiceId: int,
  csServiceName: text,
  csServiceLogo: text,
  unReadNewMsg: emptyIfUnreadable(optional(UserUnreadNotice)),
  /** Whether the user has entered an invite code: 0 not yet, 1 yes, 2 it has lost its worth. */
  expertCode: optional(int),
  sourceType: int,
});
export type UserInfoModel = Infer<typeof UserInfoModel>;

/** What every way of signing in and of binding a phone answers. */
export const LoginResult = record({
  userId: text,
  token: text,
  /** The account was created by this login. */
  first: bool,
  phone: text,
});
export type LoginResult = Infer<typeof LoginResult>;
