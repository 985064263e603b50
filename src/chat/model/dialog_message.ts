import {
  anyAsText,
  decimal,
  type Infer,
  int,
  optional,
  record,
  renamed,
  rowsOf,
  type Schema,
  text,
  unread,
} from "../../core/json/schema.ts";

/** True as true, 1 or the text. */
export const recallMark: Schema<boolean> = {
  fromJson: (json) => json === 1 || String(json).toLowerCase() === "true",
  toJson: (isRevoke) => isRevoke,
};

/** A message between the user and the service. */
export const ChatDialogMessage = record({
  /** See `ChatMessageContentType` for what it holds; the id of a card may come as a number. */
  content: anyAsText,
  /** A date, or milliseconds: see `chatTimeOf`. */
  createTime: anyAsText,
  id: int,
  kefuId: int,
  kefuName: text,
  kefuLogo: text,
  read: unread(int),
  /** See `ChatMessageSendType`. */
  send: int,
  type: int,
  /** See `ChatMessageSystemType`. */
  tag: int,
  serviceId: int,
  parentId: int,
  isRevoke: recallMark,
});
export type ChatDialogMessage = Infer<typeof ChatDialogMessage>;

/** The id of the app's own service, which is there for everybody. */
export const platformService = 1;

/** A conversation with a service, as the list of conversations shows it. */
export const ChatServiceModel = record({
  defaultServiceId: int,
  id: int,
  lastContent: optional(anyAsText),
  lastTime: text,
  lastType: int,
  serviceId: int,
  serviceLogo: text,
  serviceName: text,
  status: unread(int),
  unReadCnt: int,
  kefuId: decimal,
  kefuName: text,
  kefuLogo: text,
  parentId: int,
  pageTitle: text,
});
export type ChatServiceModel = Infer<typeof ChatServiceModel>;

/** A page of a conversation's history. */
export const ChatDialogPage = record({
  /** Of the conversation: what is sent names it. */
  dialogId: renamed("id", int),
  list: rowsOf(ChatDialogMessage),
  parentId: int,
});
export type ChatDialogPage = Infer<typeof ChatDialogPage>;
