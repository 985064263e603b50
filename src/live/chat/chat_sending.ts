import { UserService } from "../../account/user_service.ts";
import { AppNetwork } from "../../core/net/api_client.ts";
import { isOutcomeOpen } from "../../core/net/api_response.ts";
import { showFailure } from "../../core/net/error_text.ts";
import { Session } from "../../core/session.ts";
import { Container } from "../../kit/container.ts";
import { pause } from "../../kit/pause.ts";
import { showToastMessage } from "../../kit/toast.ts";
import { AppSocketClient } from "../../socket/app_socket_client.ts";
import type { LivePageController } from "../room/live_page_controller.ts";
import { RoomMessage, SeverChatMessageType } from "../room/room_message.ts";

/** The server repeats to everybody what it has taken; by then it has. */
const echoMs = 5_000;

const visitor = 0;

/**
 * Writes into the chat of a room, where the line shows once the server has repeated it, or, without a connection, has taken
 * it. Gives whether it was taken; the user has been told why not.
 */
export async function sendChatMessage(live: LivePageController, message: string): Promise<boolean> {
  live.logAction("尝试发送聊天消息", { length: message.length });
  live.draft.sent.emit();
  if (!(await Session.ensureLoggedIn())) return false;
  if (Container.find(UserService).user?.type === visitor) {
    showToastMessage("游客登录不支持发送消息");
    live.logAction("发送聊天消息失败", { reason: "visitor_not_allowed" });
    return false;
  }
  const echo = listenForEcho(live, message);
  try {
    const reply = await AppNetwork.post("/plan/app-live/chat", {
      data: { id: live.roomId, message, chatId: live.messages.newestId || -1 },
      encrypted: false,
    });
    const isTaken = reply.success || (isOutcomeOpen(reply) && (await echo.comes()));
    live.logAction(isTaken ? "发送聊天消息成功" : "发送聊天消息失败", { code: reply.code });
    if (!isTaken) showFailure(reply);
    else if (!echo.hasCome() && !AppSocketClient.isConnected()) live.messages.addOwn(ownLine(message));
    return isTaken;
  } finally {
    echo.dispose();
  }
}

function ownLine(message: string): RoomMessage {
  const { name = "", vip = false } = Container.find(UserService).user ?? {};
  const { normal } = SeverChatMessageType;
  return RoomMessage.create({
    type: normal,
    userId: Session.userId,
    userName: name,
    userType: Number(vip),
    message,
  });
}

/** Only this tells of a message whose reply was lost that it was taken. */
function listenForEcho({ room }: LivePageController, text: string) {
  let hasCome = false;
  let report = () => {};
  const arrival = new Promise<void>((resolve) => {
    report = resolve;
  });
  const listening = room.heard.on(({ userId, message }) => {
    if (userId !== Session.userId || message !== text) return;
    hasCome = true;
    report();
  });
  return {
    hasCome: () => hasCome,
    async comes() {
      if (!hasCome) await Promise.race([arrival, pause(echoMs)]);
      return hasCome;
    },
    dispose: () => listening.dispose(),
  };
}
