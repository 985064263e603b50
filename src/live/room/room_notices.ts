import { type ChatInfoModel, type LiveRoomDetailModel, onAir } from "./live_room_api.ts";
import { RoomMessage, SeverChatMessageType } from "./room_message.ts";

/** The lines with which the app itself greets a viewer. They have no ids of the server. */
export function noticesOf(
  info: ChatInfoModel,
  { title, status, startTime }: LiveRoomDetailModel,
): RoomMessage[] {
  const { customEnter, customeTitle, waiting } = SeverChatMessageType;
  const line = (type: number, message: string) => RoomMessage.create({ type, message });
  return [
    ...[info.notice, info.noticeSystem, info.noticeRoom]
      .filter((notice) => notice !== "")
      .map((notice) => line(customEnter, notice)),
    ...(title ? [line(customeTitle, `[主题] ${title}`)] : []),
    ...(status < onAir ? [line(waiting, `主播还未来呦！一会再来吧！\n直播时间${startTime}`)] : []),
  ];
}
