import { ChatServiceModel, recallMark } from "../../chat/model/dialog_message.ts";
import { anyAsInt, anyAsText, type Infer, int, record, rowsOf, text } from "../../core/json/schema.ts";
import { AppNetwork } from "../../core/net/api_client.ts";

/** A group that the user is in, with its last message. */
export const ChatGroupDialogModel = record({
  id: int,
  name: text,
  logo: text,
  content: anyAsText,
  contentTime: text,
  /** See `ChatMessageContentType`. */
  contentType: int,
  /** The last message's id. */
  detailId: int,
  unReadCnt: int,
  isRevoke: recallMark,
  /** Whom unread messages mention: see `MentionType`. */
  isAt: anyAsInt,
  /** Who has mentioned everybody. */
  userIdAt: anyAsText,
});
export type ChatGroupDialogModel = Infer<typeof ChatGroupDialogModel>;

/** A category of what the app tells the user, with the newest. */
export const UserMessageHomeItem = record({
  logo: text,
  msgTime: text,
  msgTitle: text,
  name: text,
  /** How many are unread. */
  num: int,
  /** See `UserMessageType`. */
  type1: int,
});
export type UserMessageHomeItem = Infer<typeof UserMessageHomeItem>;

const plainly = { data: {}, encrypted: false };

export const fetchServiceList = () =>
  AppNetwork.post("/cs/app-dialog/serviceList", { model: rowsOf(ChatServiceModel), ...plainly });
export const fetchGroupList = () =>
  AppNetwork.post("/cs/app-group/list", { model: rowsOf(ChatGroupDialogModel), ...plainly });
export const fetchUserMessageHome = () =>
  AppNetwork.post("/info/app-user-msg/home", {
    model: rowsOf(UserMessageHomeItem, ({ type1 }) => type1),
    ...plainly,
  });
