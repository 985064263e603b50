/*
 * Made-up socket frames, held-back backend answers and a fake clock drive a message centre, and
 * the tests read its rows, mention labels, announced notices and the total of unread messages. A
 * load waits until answerAll has answered its three requests, so a test starts it without awaiting
 * it and can let messages come in between. The session, the pages, the notices and the toasts are
 * shared state: each test starts with empty pages and the same user, and those that raise a toast
 * let its time run out.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { PushSettingService } from "../../account/push_settings/push_setting_service.ts";
import { ChatsInFront } from "../../chat/conversation/chats_in_front.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { Session } from "../../core/session.ts";
import { startWithEmptyPages } from "../../core/testing/empty_pages.ts";
import { slowBackend } from "../../core/testing/fake_backend.ts";
import { UnreadMessages } from "../../core/unread_messages.ts";
import { Container } from "../../kit/container.ts";
import { openController } from "../../kit/testing/open_controller.ts";
import { Toasts } from "../../kit/toast.ts";
import { AppSocketClient } from "../../socket/app_socket_client.ts";
import { InAppNoticeOverlay } from "../notices/in_app_notice_overlay.tsx";
import { mentionLabelOf } from "./conversation_rows.ts";
import { MessageCenterController } from "./message_center_controller.ts";
import { openConversationRow } from "./message_center_rows.tsx";

/**
 * Its last message is an hour later than the group's, so the service stands first until somebody
 * speaks. Without unReadCnt it counts as 0.
 */
const service = {
  serviceId: 3,
  serviceName: "小澜",
  lastContent: "在吗",
  lastTime: "2026-01-02 10:00:00",
  lastType: 1,
};
/**
 * With detailId 50, a group message with an id from 1 to 50 is taken as known and changes nothing;
 * 51 is the first new one.
 */
const group = {
  id: 5,
  name: "球迷群",
  content: "开球了",
  contentTime: "2026-01-02 09:00:00",
  contentType: 1,
  detailId: 50,
};
const category = { type1: 1, name: "系统通知", msgTitle: "公告", msgTime: "2026-01-01 08:00:00" };

beforeEach(() => {
  // Later than the times in the lists above, so that what is heard now is newer than what they
  // know.
  vi.useFakeTimers({ now: new Date("2026-01-02T12:00+08:00") });
  startWithEmptyPages();
  Object.assign(Session, { token: "t", userId: "7" });
});

/** Until those who load at one moment have asked. */
const asked = () => vi.advanceTimersByTimeAsync(0);

/**
 * The controller asks for its lists as soon as it is opened, hence the first answerAll without a
 * load. Lists that a later answerAll is not given are answered as at the opening, which makes them
 * older than anything heard since.
 */
async function openCentre({ services = [service] as object[], groups = [group] as object[] } = {}) {
  const backend = slowBackend();
  const centre = openController(new MessageCenterController());
  const answerAll = async (lists: { services?: object[]; groups?: object[]; categories?: object[] } = {}) => {
    await asked();
    await backend.answer("serviceList", lists.services ?? services);
    await backend.answer("list", lists.groups ?? groups);
    await backend.answer("home", lists.categories ?? [category]);
  };
  await answerAll();
  const rows = () => centre.conversations.map(({ id, lastText, unread }) => [id, lastText, unread]);
  return { centre, rows, answerAll, ...backend };
}

const hear = (type: number, data: object, tag?: string) => AppSocketClient.receive({ type, tag, data });
/**
 * The id adds only milliseconds, and times are compared by the second: messages 60 and 61 share
 * one time, and only their content tells them apart.
 */
const say = (id: number, content: string, more: object = {}) =>
  hear(3, { id, serviceId: 3, send: 2, type: 1, content, createTime: Date.now() + id, ...more });
/**
 * The time is in seconds here, in milliseconds for a service. The sender is not user 7, so the
 * message counts as unread; the last argument, "5", names the group.
 */
const sayInGroup = (id: number, content: string, more: object = {}) =>
  hear(
    4,
    {
      id,
      sender: "8",
      senderName: "老周",
      senderRole: 2,
      type: 1,
      content,
      createTime: Date.now() / 1_000,
      ...more,
    },
    "5",
  );

test("conversations follow what is said in them, the newest first", async () => {
  const { rows } = await openCentre();
  expect(rows()).toEqual([
    [3, "在吗", 0],
    [5, "开球了", 0],
  ]);
  sayInGroup(51, "进了");
  sayInGroup(51, "进了"); // a line that was lost brings it twice
  sayInGroup(52, '{"text":"@我 看到没","mentionType":1}', { memberIds: "7" });
  sayInGroup(53, "自己说的", { sender: "7" });
  // Message 51 counts once, 52 makes it two, and the user's own 53 changes the text but not the
  // number.
  expect(rows()).toEqual([
    [5, "自己说的", 2],
    [3, "在吗", 0],
  ]);
  say(60, "方案来了");
  const seeing = ChatsInFront.see({ kind: "service", id: 3 });
  say(61, "看一下");
  seeing.dispose();
  // Message 61 came while the chat was in front, so only 60 counts. Should both rows have the same
  // second, the service still goes first: the sort is stable and services are listed before
  // groups.
  expect(rows()[0]).toEqual([3, "看一下", 1]);
  expect(UnreadMessages.count).toBe(3);
});

test("a list that doesn't know who was called leaves the mark until the user has been in the group", async () => {
  const { centre, answerAll } = await openCentre();
  const labelAfter = async (told: object) => {
    void centre.load();
    await answerAll({ groups: [{ ...group, ...told }] });
    return mentionLabelOf(centre.conversations.find(({ id }) => id === 5)!);
  };
  const unread = { detailId: 51, unReadCnt: 1, isAt: 0 };
  sayInGroup(51, "开会", { isAt: 2 });
  // The list says isAt 0 and names nobody, so keepMention fills in both from the row shown. In the
  // next two cases what the list does say wins, the name without its spaces.
  expect(await labelAfter(unread)).toBe("[老周:@所有人]");
  expect(await labelAfter({ ...unread, userIdAt: " 小林 " })).toBe("[小林:@所有人]");
  expect(await labelAfter({ ...unread, isAt: 1 })).toBe("[有人@我]");
  // Reading marks message 51 as read, so the same answer no longer brings the label back; 52 is
  // another last message and does.
  ChatsInFront.read.emit({ kind: "group", id: 5 });
  expect(await labelAfter(unread)).toBe("");
  expect(await labelAfter({ detailId: 52, unReadCnt: 1, isAt: 1 })).toBe("[有人@我]");
  // Nothing is unread in this answer, but its 51 is below the 52 on show, so it can't prove that
  // the user has seen the mention. With 52 it can.
  expect(await labelAfter({ detailId: 51 })).toBe("[有人@我]"); // an older answer
  expect(await labelAfter({ detailId: 52 })).toBe(""); // he has read it on another phone
});

test("what the user has read in a group stays read until something new comes, also when its messages have no ids", async () => {
  // Without an id, something else must tell the last message from the one that was read: here the
  // text alone changes, and the group counts 1 again.
  const unread = { ...group, detailId: null, unReadCnt: 1 };
  const { centre, rows, answerAll } = await openCentre({ groups: [unread] });
  const countAfter = async (told: object) => {
    void centre.load();
    await answerAll({ groups: [{ ...unread, ...told }] });
    return rows()[1]?.[2];
  };
  ChatsInFront.read.emit({ kind: "group", id: 5 });
  expect(await countAfter({})).toBe(0); // an older answer
  expect(await countAfter({ content: "进了" })).toBe(1);
});

test("a recalled message stands in its row only while it is the last", async () => {
  const { rows } = await openCentre();
  sayInGroup(51, "进了");
  // The row already stands at 51, so recalling 50 leaves its text alone.
  sayInGroup(50, "", { tag: 18 });
  expect(rows()[0]).toEqual([5, "进了", 1]);
  sayInGroup(51, "", { tag: 18 });
  say(60, "", { tag: 18, kefuName: "" });
  // A recall replaces the text but doesn't lower the number: the group keeps its 1. With an empty
  // kefuName the text names no one.
  expect(rows()).toEqual([
    [5, "老周撤回了一条消息", 1],
    [3, "有用户撤回了一条消息", 0],
  ]);
});

test("a message that the list knew before it came is counted once, and not announced when it was read", async () => {
  // Reminders must be on, or the silence checked at the end would prove nothing.
  vi.spyOn(PushSettingService.prototype, "isMessageReminderEnabled", "get").mockReturnValue(true);
  const { centre, rows, answerAll } = await openCentre();
  const createTime = Date.now();
  const lastTime = "2026-01-02 12:00:00";
  const knowing = async (unReadCnt: number) => {
    void centre.load();
    await answerAll({
      services: [{ ...service, lastContent: "迟到的", lastTime, unReadCnt }],
      groups: [{ ...group, detailId: 51, unReadCnt }],
    });
  };
  await knowing(1);
  // The same second and the same content as in the list: serviceAfter returns the row as it is,
  // and 1 does not become 2.
  say(60, "迟到的", { createTime });
  expect(rows()[0]).toEqual([3, "迟到的", 1]);
  // Taken after the first message, which may be announced; from here on nothing may touch the
  // notices, so the very same state object is expected.
  const { state } = Container.find(InAppNoticeOverlay);
  await knowing(0);
  say(61, "迟到的", { createTime });
  sayInGroup(51, "开球了");
  expect(rows().map(([, , unread]) => unread)).toEqual([0, 0]);
  expect(Container.find(InAppNoticeOverlay).state).toBe(state);
});

test("the list may write its times with a T", async () => {
  // As plain text "T" sorts after a space, so 12:00:00 with a T would seem later than the same
  // time without it, and message 61 would be dropped as late. Both are therefore brought to one
  // form before they are compared.
  const { rows } = await openCentre({ services: [{ ...service, lastTime: "2026-01-02T12:00:00" }] });
  say(60, "在吗", { createTime: Date.now() }); // which the list knew
  expect(rows()[0]).toEqual([3, "在吗", 0]);
  say(61, "方案来了");
  expect(rows()[0]).toEqual([3, "方案来了", 1]);
});

// The notice is of type 1: a page showing that type, or the centre itself, makes it needless,
// while a page of type 2 does not. Reminders need no switching on, as announceUserMessage doesn't
// ask for them.
test.each([
  ["/messageCenter/userMsg", 1, false],
  ["/messageCenter/userMsg", 2, true],
  ["/messageCenter", undefined, false],
])("who looks at %s of the type %s hears of a notice: %s", async (path, type, isAnnounced) => {
  await openCentre();
  void AppRouter.push(path, { type });
  hear(7, { id: 1, type1: 1, type2: 101, title1: "公告" });
  expect(Container.find(InAppNoticeOverlay).state.queue.length).toBe(Number(isAnnounced));
});

test("what has been recalled is announced no more", async () => {
  vi.spyOn(PushSettingService.prototype, "isMessageReminderEnabled", "get").mockReturnValue(true);
  await openCentre();
  const announced = () => Container.find(InAppNoticeOverlay).state.queue.map(({ content }) => content);
  sayInGroup(51, "进了");
  say(60, "发错了");
  say(61, "方案来了");
  expect(announced()).toEqual(["进了", "发错了", "方案来了"]);
  // A notice is withdrawn by its whole id, here service_3_60, so 61 from the same service stays.
  say(60, "", { tag: 18 });
  sayInGroup(51, "", { tag: 18 });
  expect(announced()).toEqual(["方案来了"]);
});

test("what comes or is read while the list loads keeps its number, whatever the answer says", async () => {
  const { centre, rows, answerAll, calls } = await openCentre({ groups: [{ ...group, unReadCnt: 4 }] });
  void centre.load();
  await asked();
  ChatsInFront.read.emit({ kind: "group", id: 5 });
  say(60, "方案来了");
  // These answers still say 4 unread in the group and know nothing of message 60. The mark turns
  // the 4 into 0, and the change made to the service is applied to its answer too.
  await answerAll();
  expect(rows()).toEqual([
    [3, "方案来了", 1],
    [5, "开球了", 0],
  ]);
  await vi.advanceTimersByTimeAsync(500); // it may have counted the message already
  // Answered requests leave calls, so these three are a new round.
  expect(calls).toHaveLength(3);
});

test("everything is marked read until something new comes", async () => {
  const unread = { ...category, num: 2 };
  const { centre, rows, answer, answerAll } = await openCentre({ services: [{ ...service, unReadCnt: 3 }] });
  void centre.load();
  await answerAll({ categories: [unread] });
  expect(UnreadMessages.count).toBe(5);
  const clearing = centre.clearAllUnread();
  // Closes the question with the answer that agrees.
  AppRouter.stack.pop("confirm");
  await vi.advanceTimersByTimeAsync(0);
  // The number falls to 0 at once, before the backend has answered any of the requests.
  expect(UnreadMessages.count).toBe(0);
  await answer("read", true);
  await answer("read", true);
  await answer("read", null); // the notices could not be marked
  await answerAll({ categories: [unread] });
  await answer("userInfo", { id: "7" });
  await clearing;
  // The service's 3 in the reply is held at 0 by its mark, while the 2 notices, whose marking
  // failed, count again.
  expect([rows()[0]?.[2], UnreadMessages.count]).toEqual([0, 2]);
  await vi.advanceTimersByTimeAsync(5_000); // the toast that says so

  void centre.load();
  // Only the time differs from the message that was marked, and that is enough to make it a new
  // one.
  const newer = { ...service, lastTime: "2026-01-02 11:00:00", unReadCnt: 1 };
  await answerAll({ services: [newer], categories: [category] });
  expect(UnreadMessages.count).toBe(1);
});

test("only who asks for the lists is told why they don't come", async () => {
  const { centre, calls } = await openCentre();
  void centre.load();
  await asked();
  void centre.refresh();
  await asked();
  // The second round is asked though the first is still waiting; load is silent and refresh is
  // not.
  expect(calls.map(({ isSilent }) => isSilent)).toEqual([true, true, true, false, false, false]);
});

test("who can't mark his conversations read is told so", async () => {
  const { centre, answer, answerAll } = await openCentre({ services: [{ ...service, unReadCnt: 3 }] });
  const clearing = centre.clearAllUnread();
  AppRouter.stack.pop("confirm");
  await asked();
  // This time the first request fails. The marks must then be given up, or they would turn the 3
  // in the next reply into 0.
  await answer("read", null);
  await answer("read", true);
  await answer("read", true);
  expect(Toasts.current?.text).toBe("网络错误，请检查网络连接");
  await answerAll({ services: [{ ...service, unReadCnt: 3 }] });
  await answer("userInfo", { id: "7" });
  await clearing;
  expect(UnreadMessages.count).toBe(3);
  await vi.advanceTimersByTimeAsync(5_000);
});

test("a conversation without a valid id opens no empty page", async () => {
  const { centre } = await openCentre({
    services: [{ ...service, serviceId: 0 }],
    groups: [{ ...group, id: 0 }],
  });
  // Both rows have the key 0, since conversationKey adds the kind only to a valid id, and yet
  // neither is dropped as a duplicate of the other.
  const texts = centre.conversations.map((conversation) => {
    void openConversationRow(conversation);
    return Toasts.current?.text;
  });
  expect(texts).toEqual(["客服服务异常，请稍后再试", "群组数据异常，请稍后再试"]);
  expect(AppRouter.stack.routes).toHaveLength(1);
  await vi.advanceTimersByTimeAsync(5_000);
});

test("the next user sees nothing of the one before, and what a lost line has missed is loaded", async () => {
  const { centre, rows, answerAll, calls } = await openCentre({ services: [{ ...service, unReadCnt: 3 }] });
  void centre.load();
  await asked();
  await Session.forgetUser();
  Session.changes.emit();
  expect([rows(), UnreadMessages.count]).toEqual([[], 0]);
  // These answer what was asked for the user who has left, with 3 unread messages, and must not
  // fill the rows again.
  await answerAll({});
  expect(rows()).toEqual([]);

  Session.token = "next";
  Session.changes.emit();
  await answerAll({ services: [], groups: [] });
  expect(rows()).toEqual([]);
  // Frames sent while the line was down are not repeated here, so a new connection asks for all
  // three lists.
  AppSocketClient.connected.emit();
  await asked();
  expect(calls).toHaveLength(3);
});
