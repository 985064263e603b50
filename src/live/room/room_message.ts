import { looseId } from "../../core/json/loose_values.ts";
import { anyAsInt, anyAsText, type Infer, record, renamed, type Schema } from "../../core/json/schema.ts";
import { Session } from "../../core/session.ts";
import { codeOf } from "../../socket/socket_types.ts";

/** What a message of a live room is about, with the code that stands in its member "type". */
export const SeverChatMessageType = {
  stop: 0,
  normal: 1,
  enter: 2,
  focus: 3,
  start: 4,
  buy: 5,
  /** The three draw the eye to a button of the tool bar. */
  giftJumpAnimation: 6,
  kefuTipAnimation: 7,
  cartTipAnimation: 8,
  atUser: 9,
  /** Throws a viewer out of the room. */
  block: 10,
  /** Takes the word from a viewer. */
  ban: 11,
  cancelBan: 12,
  cancelBlock: 13,
  pushPlan: 20,
  pushPack: 21,
  luckyBag: 30,
  gift: 31,
  /** The line that is pinned below the chat. */
  tip: 32,
  notice: 88,
  /** Says that the host has yet to come. */
  waiting: 99,
  /** The app's own: what the room is about, and its notices. */
  customeTitle: 1001,
  customEnter: 1088,
} as const;
export type SeverChatMessageType = (typeof SeverChatMessageType)[keyof typeof SeverChatMessageType];

const code: Schema<number> = { fromJson: codeOf, toJson: (value) => value };

/** A message of a live room: a line of its chat, something that its host does, or an order to the app. */
export const RoomMessage = record({
  /** That of a gift line names the gift. */
  id: looseId,
  /** See `SeverChatMessageType`. */
  type: code,
  /** See `isControl`. */
  status: anyAsInt,
  userId: anyAsText,
  userName: anyAsText,
  userLogo: anyAsText,
  /** 1 a VIP, 2 the host or the staff. */
  userType: anyAsInt,
  /** What was written. Of gifts it is their number, of goods and lucky bags a JSON object as text. */
  message: anyAsText,
  toUserId: anyAsText,
  toUserName: anyAsText,
  /** 0 when everybody is told of a purchase. */
  localShow: renamed("local_show", anyAsInt),
});
export type RoomMessage = Infer<typeof RoomMessage>;

/** An order to the app, rather than something to show: then a "normal" message takes a line back. */
export const isControl = ({ status }: RoomMessage): boolean => status === 2;

/** Whether a message names the user who is signed in. */
export const isUser = (userId: string): boolean => Session.isSignedIn && userId === Session.userId;
