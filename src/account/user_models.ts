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
  unread,
} from "../core/json/schema.ts";

/** The newest unread message of the message centre. */
const UserUnreadNotice = record({
  content: text,
  createTime: text,
  logo: text,
  name: text,
  path: unread(text),
  type: int,
  type1: unread(int),
  type2: unread(int),
});

export const UserInfoModel = record({
  id: text,
  name: text,
  avatar: text,
  phone: text,
  type: decimal,
  gold: unread(decimal),
  /** The diamonds in the wallet. */
  paoGold: anyAsDecimal,
  avatarUpdateDays: unread(decimal),
  realName: text,
  cardId: text,
  vip: bool,
  vipType: int,
  vipTypeLogo: unread(text),
  vipTypeName: unread(text),
  vipEndTime: text,
  kfWechat: unread(text),
  kfWechatName: unread(text),
  kfWechatLogo: unread(text),
  kfPop: unread(bool),
  points: decimal,
  unReadMsg: int,
  csServiceId: int,
  csServiceName: text,
  csServiceLogo: text,
  unReadNewMsg: emptyIfUnreadable(optional(UserUnreadNotice)),
  /** Whether the user has entered an invite code: 0 not yet, 1 yes, 2 it has lost its worth. */
  expertCode: optional(int),
  sourceType: unread(int),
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
