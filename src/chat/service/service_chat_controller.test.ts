import { beforeEach, expect, test, vi } from "vitest";
import { Session } from "../../core/session.ts";
import { StorageService } from "../../core/storage/storage_service.ts";
import { startWithEmptyPages } from "../../core/testing/empty_pages.ts";
import { enterAs } from "../../core/testing/enter_as.ts";
import { accept, fakeBackend, refuse, unreachable } from "../../core/testing/fake_backend.ts";
import { Container } from "../../kit/container.ts";
import { openController } from "../../kit/testing/open_controller.ts";
import { Toasts } from "../../kit/toast.ts";
import { openServiceChat } from "../../pages/chat_pages.ts";
import { AppSocketClient } from "../../socket/app_socket_client.ts";
import { ChatsInFront } from "../conversation/chats_in_front.ts";
import { ServiceChatController } from "./service_chat_controller.ts";

interface Sent {
  content: string;
  dialogId: number;
  type: number;
}

/** A service that keeps what is sent, and answers as `answer` says. */
function service() {
  const messages = new Map<number, object[]>();
  const backend = {
    answer: "accept" as "accept" | "refuse" | "lose" | "repeat" | "isSilent" | "isDown",
    id: 100,
    add(dialogId: number, message: object) {
      const row = { id: ++backend.id, createTime: String(Date.now()), type: 1, ...message };
      messages.set(dialogId, [row, ...(messages.get(dialogId) ?? [])]);
      return row;
    },
    calls: [] as [string, unknown][],
  };
  backend.calls = fakeBackend({
    "/cs/app-dialog/list": (data) => {
      const { serviceId, minId } = data as { serviceId: number; minId: number };
      if (backend.answer === "isDown") return unreachable;
      const id = serviceId * 10;
      return accept({ id, list: minId === 0 ? (messages.get(id) ?? []) : [] });
    },
    "/cs/app-dialog/send": (data) => {
      const { dialogId, content, type } = data as Sent;
      if (backend.answer === "isDown") return unreachable;
      if (backend.answer === "refuse") return refuse("发送失败");
      if (backend.answer === "repeat") return accept({ id: 100, send: 1, content: "早先的" });
      const row = backend.add(dialogId, { send: 1, content, type });
      if (backend.answer === "isSilent") return accept();
      return backend.answer === "lose" ? unreachable : accept(row);
    },
    "/cs/app-dialog/read": () => (backend.answer === "isDown" ? unreachable : accept()),
  });
  return backend;
}

const chatWith = (serviceId: number) => new ServiceChatController(openServiceChat.read({ serviceId }));
const open = (serviceId: number) => openController(chatWith(serviceId));
const shown = ({ messages }: ServiceChatController) =>
  messages.rows.map(({ content, isRecalled }) => (isRecalled ? "recalled" : content));
const settle = () => vi.advanceTimersByTimeAsync(0);
const toastMs = 5_000;
const say = (frame: object, tag: number) =>
  AppSocketClient.receive({ type: 3, tag, data: JSON.stringify(frame) });

beforeEach(async () => {
  vi.useFakeTimers();
  await StorageService.remove("chat_drafts");
  startWithEmptyPages();
  enterAs("7");
});

test.each([
  ["accept", "", 1],
  ["refuse", "你好", 0],
  ["lose", "", 1],
  ["repeat", "你好", 0],
  ["isDown", "你好", 0],
] as const)("what is written stays until it has arrived: %s", async (answer, left, arrived) => {
  const backend = service();
  backend.add(30, { send: 2, content: "在" });
  const chat = open(3);
  await settle();
  backend.answer = answer;
  chat.draft.write("你好");
  await chat.sendText();
  expect(chat.draft.text).toBe(left);
  backend.answer = "accept";
  await chat.messages.load();
  expect(shown(chat)).toEqual(["在", ...Array(arrived).fill("你好")]);
  expect(chat.messages.rows.map((row) => chat.canRecall(row))).toEqual([false, ...Array(arrived).fill(true)]);
  await vi.advanceTimersByTimeAsync(toastMs);
});

test("who writes when his login has expired is asked to sign in again", async () => {
  const backend = service();
  const login = vi.fn(async () => false);
  Session.askForLogin.fill(login);
  enterAs("old");
  const chat = open(3);
  backend.answer = "isDown";
  await chat.messages.load();
  Session.noteRefused("old");
  chat.draft.write("在吗");
  await chat.sendText();
  expect([login.mock.calls.length, chat.draft.text]).toEqual([1, "在吗"]);
});

test("without a websocket, a text that the answer doesn't bring back is there at once", async () => {
  const backend = service();
  const chat = open(3);
  await settle();
  backend.answer = "isSilent";
  chat.draft.write("在吗");
  await chat.sendText();
  expect([chat.draft.text, shown(chat)]).toEqual(["", ["在吗"]]);
});

test("a text whose answer was lost isn't sent twice, and what was typed since stays", async () => {
  const backend = service();
  const chat = open(3);
  await settle();
  chat.draft.write("在吗");
  backend.answer = "lose";
  const sending = chat.sendText();
  backend.answer = "isDown"; // nobody can tell whether it has arrived
  await sending;
  expect(chat.draft.text).toBe("在吗");
  chat.draft.write("在吗，急");
  backend.answer = "accept";
  await chat.sendText();
  expect(shown(chat)).toEqual(["在吗", "，急"]);
  expect(chat.draft.text).toBe("");
  await vi.advanceTimersByTimeAsync(toastMs);
});

test("who leaves while a text is on its way isn't told that it failed when only its answer was lost", async () => {
  const backend = service();
  const chat = chatWith(3).init();
  await settle();
  chat.draft.write("在吗");
  backend.answer = "lose";
  const sending = chat.sendText();
  chat.dispose();
  await sending;
  expect([chat.draft.text, Toasts.current]).toEqual(["", null]);
});

test("a text that the user has sent before isn't taken for the new one", async () => {
  const backend = service();
  backend.add(30, { send: 1, content: "你好" });
  backend.answer = "isDown";
  const chat = open(3);
  chat.draft.write("你好");
  await chat.sendText();
  backend.answer = "accept";
  await chat.messages.load();
  expect(chat.draft.text).toBe("你好");
  await chat.sendText();
  expect(shown(chat)).toEqual(["你好", "你好"]);
  await vi.advanceTimersByTimeAsync(toastMs);
});

test("every text and picture goes where it was written, wherever the user is by then", async () => {
  const backend = service();
  const first = chatWith(3).init();
  const second = chatWith(4).init();
  first.draft.write("给三号");
  second.draft.write("给四号");
  await second.sendText(); // before its history has come
  first.dispose();
  second.dispose();
  const picture = { url: "/a.jpg", width: 1, height: 2, file: new File([], "a") };
  await first.sendImage(picture);
  const sent = () => backend.calls.flatMap(([path, data]) => (path.endsWith("/send") ? [data as Sent] : []));
  expect(sent().map(({ dialogId, content }) => [dialogId, content])).toEqual([
    [40, "给四号"],
    [30, '{"src":"/a.jpg","width":1,"height":2}'],
  ]);
  expect(chatWith(3).draft.text).toBe("给三号");
  enterAs("8");
  expect(chatWith(3).draft.text).toBe("");
  await first.sendImage(picture); // which was still on its way
  expect(sent().length).toBe(2);

  chatWith(3).draft.write("八号的");
  Container.reset(); // the app starts again, and its user leaves without a look at the chats
  enterAs("9");
  expect(chatWith(3).draft.text).toBe("");
});

test.each([
  [true, "消息已撤回"],
  [false, "撤回失败"],
])("a recall whose answer was lost is looked up: %s", async (hasArrived, text) => {
  const message = {
    id: 9,
    send: 1,
    type: 1,
    content: "发错了",
    createTime: String(Date.now()),
    isRevoke: false,
  };
  fakeBackend({
    "/cs/app-dialog/list": () => accept({ id: 30, list: [{ ...message }] }),
    "/cs/app-dialog/revokeMessage": () => {
      message.isRevoke = hasArrived;
      return unreachable;
    },
  });
  const chat = open(3);
  await settle();
  await chat.recall(chat.messages.rows[0]!);
  expect([chat.messages.rows[0]?.isRecalled, Toasts.current?.text]).toEqual([hasArrived, text]);
  await vi.advanceTimersByTimeAsync(toastMs);
});

test("messages come by themselves, are recalled and passed on to another service", async () => {
  const backend = service();
  backend.add(30, { send: 2, content: "您好" });
  const chat = open(3);
  chat.draft.write("还没写完");
  say({ id: 200, send: 2, type: 1, content: "早于历史", serviceId: 3 }, 30);
  await settle();
  say({ id: 200, send: 2, type: 1, content: "早于历史", serviceId: 3 }, 30);
  say({ id: 300, send: 2, type: 1, content: "别人的", serviceId: 4 }, 40);
  say({ id: 201, send: 2, type: 99, content: "{}", serviceId: 3 }, 30);
  expect(shown(chat)).toEqual(["您好", "早于历史", "[未知消息类型,请升级客户端后查看]"]);
  say({ id: 200, send: 2, tag: 18, type: 1, serviceId: 3 }, 30);
  say({ id: 202, send: 32, tag: 5, type: 1, content: "已转接", serviceId: 5 }, 30);
  expect(shown(chat)[1]).toBe("recalled");
  expect(chat.conversation.id).toBe(5);
  expect([chatWith(5), chatWith(3)].map(({ draft }) => draft.text)).toEqual(["还没写完", ""]);
  await vi.advanceTimersByTimeAsync(1_000);
  say({ id: 203, send: 2, type: 1, content: "我来接着聊", serviceId: 5 }, 50);
  expect(shown(chat).at(-1)).toBe("我来接着聊");
  backend.add(50, { send: 2, content: "断线时说的" });
  AppSocketClient.connected.emit();
  await settle();
  expect(shown(chat)).toContain("断线时说的");
});

test("what was begun with the service that takes over isn't lost", async () => {
  service();
  chatWith(5).draft.write("上次没发出去");
  const chat = open(3);
  await settle();
  say({ id: 202, send: 32, tag: 5, type: 1, content: "已转接", serviceId: 5 }, 30);
  expect([chat, chatWith(5)].map(({ draft }) => draft.text)).toEqual(["上次没发出去", "上次没发出去"]);
  await vi.advanceTimersByTimeAsync(1_000);
});

test("what the user sees is read, once for all that came together", async () => {
  const backend = service();
  const chat = open(3);
  await settle();
  const read = vi.fn();
  const listener = ChatsInFront.read.on(read);
  const reads = () => backend.calls.flatMap(([path, data]) => (path.endsWith("/read") ? [data] : []));
  say({ id: 200, send: 2, type: 1, content: "一", serviceId: 3 }, 30);
  await vi.advanceTimersByTimeAsync(5_000);
  expect(reads()).toEqual([]);
  chat.setSeen(true);
  expect(ChatsInFront.isInFront({ kind: "service", id: 3 })).toBe(true);
  say({ id: 201, send: 2, type: 1, content: "二", serviceId: 3 }, 30);
  await vi.advanceTimersByTimeAsync(2_000);
  expect(reads()).toEqual([{ detailId: 201 }]);
  expect(read).toHaveBeenCalledOnce();
  say({ id: 202, send: 2, type: 1, content: "三", serviceId: 3 }, 30);
  chat.setSeen(false); // leaves at once
  await settle();
  expect(reads()).toEqual([{ detailId: 201 }, { detailId: 202 }]);

  say({ id: 203, send: 2, type: 1, content: "四", serviceId: 3 }, 30);
  for (const answer of ["isDown", "accept", "accept"] as const) {
    backend.answer = answer;
    chat.setSeen(true);
    await vi.advanceTimersByTimeAsync(2_000);
    chat.setSeen(false);
  }
  const told = { detailId: 203 };
  expect(reads().slice(2)).toEqual([told, told, told]); // soon, when he left and when he came back: then it was taken

  chat.setSeen(true);
  backend.answer = "isDown";
  say({ id: 204, send: 2, type: 1, content: "五", serviceId: 3 }, 30);
  await vi.advanceTimersByTimeAsync(2_000);
  backend.answer = "accept";
  await vi.advanceTimersByTimeAsync(60_000);
  expect(reads().slice(5)).toEqual([{ detailId: 204 }, { detailId: 204 }]);
  listener.dispose();
});
