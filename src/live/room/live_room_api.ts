import { bookedRooms } from "../../account/follow/appointments.ts";
import {
  anyAsInt,
  bool,
  decimal,
  type Infer,
  int,
  optional,
  record,
  rowsOf,
  rowsOrNone,
  text,
  unread,
} from "../../core/json/schema.ts";
import { AppNetwork } from "../../core/net/api_client.ts";
import { ApiResponse } from "../../core/net/api_response.ts";
import { RoomMessage } from "./room_message.ts";

/** The status of a room during the broadcast: 0 before it, more after it. */
export const onAir = 1;

/** What the server says about whether this user may watch a room. */
export const WatchRight = { full: 1, trial: 2, trialOver: 3 } as const;

/** A live room in lists, on the page of its match and beside another room. */
export const LiveInfoModel = record({
  liveId: decimal,
  title: text,
  summary: unread(text),
  tag: text,
  image: text,
  expertId: text,
  expertName: text,
  expertLogo: text,
  sportsId: decimal,
  leagueId: decimal,
  matchId: decimal,
  startTime: text,
  hot: optional(decimal),
  /** See `onAir`. */
  status: decimal,
  /** 1 when the picture is wider than high. */
  mode: unread(decimal),
  url: unread(text),
  /** In diamonds; 0 for a free room. */
  price: decimal,
  payShow: decimal,
  freeMinute: unread(decimal),
  liveMinute: unread(decimal),
  remainMinute: unread(decimal),
  watch: unread(decimal),
  appointment: anyAsInt,
  /** 1 when this user is told as soon as it begins. */
  userAppointment: anyAsInt,
  isPlaceholder: unread(bool),
});
export type LiveInfoModel = Infer<typeof LiveInfoModel>;

/** A live room for those who are in it. */
export const LiveRoomDetailModel = record({
  liveId: int,
  expertId: text,
  expertName: text,
  expertLogo: text,
  title: text,
  slogan: text,
  image: text,
  sportsId: int,
  matchId: int,
  startTime: text,
  /** See `onAir`. */
  status: int,
  /** 1 when the picture is wider than high. */
  mode: int,
  url: text,
  /** In place of `url`, when there is one. */
  url2: text,
  /** A `WatchRight`, or 0 for none. */
  watch: int,
  /** In diamonds; 0 for a free room. */
  price: decimal,
  /** The whole free trial, and how much of it this user has left. */
  freeMinute: int,
  freeRemainSecond: int,
  /** How long the host means to go on. */
  remainMinute: int,
  /** The portraits of some viewers, with commas between them. */
  avatars: text,
  hot: int,
  /** 1 when there are gifts, and when there is a list of who gave most. */
  giftShow: int,
  giftRankShow: int,
  /** Where its viewers go when it is over; 0 for nowhere. */
  nextRoomId: int,
  /** The host's own customer service. */
  csServiceId: int,
  tipShow: int,
  userAppointment: int,
  /** Rooms that are on air, this one among them. */
  roomLivingList: rowsOrNone(LiveInfoModel, ({ liveId }) => liveId),
});
export type LiveRoomDetailModel = Infer<typeof LiveRoomDetailModel>;

/** What changes all the time in a room. */
const RoomInstantModel = record({ status: optional(int), hot: int, fansCnt: int });

/** What a viewer finds in the chat of a room. */
export const ChatInfoModel = record({
  /** 1 for a viewer who was thrown out, 2 for one who may only read. */
  userType: int,
  /** The lucky bag that is being drawn; 0 without one. */
  bagId: int,
  notice: text,
  noticeSystem: text,
  noticeRoom: text,
});
export type ChatInfoModel = Infer<typeof ChatInfoModel>;

/** The newest list also knows what the user has booked. */
const ListedRoom = bookedRooms.learnFrom(LiveInfoModel, ({ liveId, userAppointment }) => [
  liveId,
  userAppointment === 1,
]);

const LiveSummaryModel = record({ living: bool, total: int });

const silently = { encrypted: false, showToast: false };

/** Which rooms a list has, or in which order: codes of the protocol. */
export const RoomList = { recommended: 1, byRecord: 2, byHeat: 3, booked: 4, paid: 8 };

/** The rooms that are on air or about to be; without a filter, all of them. */
const fetchRoomList = (filter: { type?: number; sportsId?: number } = {}) =>
  AppNetwork.post("/plan/app-live/roomList", {
    ...silently,
    model: rowsOf(ListedRoom, ({ liveId }) => liveId),
    data: filter,
  });

export const LiveApi = {
  /** By its own id, or by the expert whose room it is. A user who waits for it is told when it can't be had. */
  async fetchRoom(
    { liveId, expertId }: { liveId: number; expertId: string },
    { isAwaited = false }: { isAwaited?: boolean } = {},
  ): Promise<ApiResponse<LiveRoomDetailModel | null>> {
    if (liveId < 1 && expertId === "") return ApiResponse.of(null);
    const request = {
      model: optional(LiveRoomDetailModel),
      data: liveId < 1 ? { expertId } : { id: liveId, expertId },
      showToast: isAwaited,
      encrypted: false,
    };
    return isAwaited
      ? AppNetwork.submit("/plan/app-live/room", request)
      : AppNetwork.post("/plan/app-live/room", request);
  },

  fetchRoomList,

  /** Those that the user has booked. */
  fetchBookedRooms: () => fetchRoomList({ type: RoomList.booked }),

  /** Those that cost something. */
  fetchPaidRooms: () => fetchRoomList({ type: RoomList.paid }),

  /** Whether somebody is live, in any sport or in one. */
  fetchRoomSummary: (sportsId = 0) =>
    AppNetwork.post("/plan/app-live/roomSummary", {
      ...silently,
      model: LiveSummaryModel,
      data: { sportsId },
    }),

  fetchInstant: (roomId: number) =>
    AppNetwork.post("/plan/app-live/roomInstant", {
      ...silently,
      model: optional(RoomInstantModel),
      data: { roomId },
    }),

  fetchChatInfo: (roomId: number) =>
    AppNetwork.post("/plan/app-live/chatInfo", { ...silently, model: ChatInfoModel, data: { id: roomId } }),

  /** Makes the user a viewer of the room, and gives the newest messages of its chat, the newest last. */
  joinChat: (roomId: number) =>
    AppNetwork.post("/plan/app-live/chatList", {
      ...silently,
      model: rowsOf(RoomMessage),
      data: { id: roomId, chatId: 0 },
    }),

  leaveChat: (roomId: number) =>
    AppNetwork.post("/plan/app-live/chatList", { ...silently, data: { id: roomId, chatId: -1 } }),

  /** Messages that were meant for this user, the newest first. */
  fetchMentions: (roomId: number) =>
    AppNetwork.post("/plan/app-live/chatToList", {
      ...silently,
      model: rowsOf(RoomMessage),
      data: { id: roomId, chatId: 0 },
    }),
};
