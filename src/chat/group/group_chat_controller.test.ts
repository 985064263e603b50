/*
 * Tests the group chat's controller against a faked backend, with notices and messages pushed in
 * through `AppSocketClient.receive`. The clock is faked, too, so a test moves on by `settle` or by
 * advancing the timers itself. Most of the backends record their calls, and the tests judge the
 * controller by these as well as by its rows, texts and draft. The user is "7" throughout, which
 * decides what is his own, what mentions him and who is muted.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { startWithEmptyPages } from "../../core/testing/empty_pages.ts";
import { enterAs } from "../../core/testing/enter_as.ts";
import { accept, fakeBackend, unreachable } from "../../core/testing/fake_backend.ts";
import { Container } from "../../kit/container.ts";
import { closeOpenedControllers, openController } from "../../kit/testing/open_controller.ts";
import { Toasts } from "../../kit/toast.ts";
import { openGroupChat } from "../../pages/chat_pages.ts";
import { AppSocketClient } from "../../socket/app_socket_client.ts";
import { GroupChatController } from "./group_chat_controller.ts";

/**
 * The sender is somebody other than the user unless `values` says so; they are spread last and win
 * over the defaults.
 */
const message = (id: number, values: object = {}) => ({
  id,
  type: 1,
  content: `第${id}条`,
  createTime: String(Date.now()),
  sender: "2",
  senderName: "小林",
  senderRole: 2,
  ...values,
});

/** A group with messages up to 450, in whatever order the backend likes; number 30 mentions the user. */
function group({ info = {}, isReversed = false }: { info?: object | null; isReversed?: boolean } = {}) {
  return fakeBackend({
    "/cs/app-group/info": () =>
      info ? accept({ groupDialogDto: { name: "球迷群" }, ...info }) : unreachable,
    "/cs/app-group/history": (data) => {
      // Pages hold at most 200 messages: `minId` 0 gives 450 to 251, then 251 gives 250 to 51, and
      // 51 gives the last 50. Number 30 is thus found only after two older pages have been loaded.
      const { minId } = data as { minId: number };
      const newest = minId === 0 ? 450 : minId - 1;
      const page = Array.from({ length: Math.min(200, newest) }, (_, index) =>
        message(newest - index, newest - index === 30 ? { memberIds: "7" } : {}),
      );
      return accept(isReversed ? page.reverse() : page);
    },
    "/cs/app-group/send": (data) => accept(message(451, { sender: "7", ...(data as object) })),
  });
}

/**
 * `read` turns the few arguments of a test into the complete set that the controller's constructor
 * demands.
 */
const open = (args: Partial<Parameters<typeof openGroupChat>[0]> = {}) =>
  openController(new GroupChatController(openGroupChat.read({ groupId: 5, ...args })));
/**
 * Lets answers that are ready run through without moving the clock, so that later timers stay
 * pending.
 */
const settle = () => vi.advanceTimersByTimeAsync(0);

beforeEach(() => {
  vi.useFakeTimers();
  startWithEmptyPages();
  enterAs("7");
});

// The lost record must not hold up the messages, and the rows must come out in the same order
// whichever way the backend sorts a page.
test.each([false, true])("messages come without the group's record, oldest first: %s", async (isReversed) => {
  group({ info: null, isReversed });
  const chat = open();
  await settle();
  const shown = () => chat.messages.rows.map(({ id }) => id);
  expect([shown().length, shown()[0], shown().at(-1)]).toEqual([200, 251, 450]);
  await chat.messages.loadOlder();
  expect([shown().length, shown()[0]]).toEqual([400, 51]);
});

// The first request for the record fails. The count of 2 shows that it is asked for once more
// within the minute, and not again after it has come.
test("a group whose record got lost is still known by its name soon", async () => {
  const record = { info: null as object | null };
  const calls = fakeBackend({
    "/cs/app-group/info": () => (record.info ? accept(record.info) : unreachable),
    "/cs/app-group/history": () => accept([message(1)]),
  });
  const chat = open();
  await settle();
  expect(chat.name).toBe("");
  record.info = { groupDialogDto: { name: "球迷群" } };
  await vi.advanceTimersByTimeAsync(60_000);
  const asked = calls.filter(([path]) => path === "/cs/app-group/info").length;
  expect([chat.name, asked]).toEqual(["球迷群", 2]);
});

test("the chat opens at the message that mentions the user, or offers to go there", async () => {
  group();
  const chat = open({ showAtBannerOnEntry: true });
  const toRow = vi.spyOn(chat.scroll, "toRow");
  await settle();
  // With the banner the list must not move by itself: number 30 is only offered, and `showMention`
  // both scrolls there and withdraws the offer.
  expect([chat.offeredMention, toRow.mock.calls]).toEqual([30, []]);
  chat.showMention(30);
  expect([chat.offeredMention, toRow.mock.calls[0]?.[0]]).toEqual([null, 30]);
  const again = open({ scrollToAtMessageOnEntry: true, focusAtMessageId: 300 });
  const toOther = vi.spyOn(again.scroll, "toRow");
  await settle();
  // Number 300 is on the newest page and mentions nobody, yet it wins over 30 because the chat was
  // opened for it. The 300 checked here is the row's id, the first argument, not the distance from
  // the list's edge.
  expect(toOther.mock.calls[0]?.[0]).toBe(300);
});

// The group's `mute` comes as text and must still count as the number 1. Being muted doesn't end
// the group, so `isOver` stays false.
test.each([
  ["", {}],
  ["当前所有群成员全员禁言", { groupDialogDto: { mute: "1" } }],
  ["您已被禁言", { memberList: [{ memberId: "7", mute: 1 }] }],
])("who may not write is told why: %j", async (text, info) => {
  group({ info });
  const chat = open();
  await settle();
  expect([chat.muteText, chat.isOver]).toEqual([text, false]);
});

test("a notice that changes the group loads it anew, as does who comes back: he may have missed one", async () => {
  const calls = group();
  const chat = open();
  await settle();
  const loads = () => calls.filter(([path]) => path.endsWith("/info")).length;
  const notice = message(460, { senderRole: 0, tag: 13, content: "群名称已修改" });
  // The same notice is pushed twice, and only the outer `tag` differs: with 6 the group isn't
  // loaded, with 5 it is.
  AppSocketClient.receive({ type: 4, tag: 6, data: JSON.stringify(notice) });
  expect(loads()).toBe(1);
  AppSocketClient.receive({ type: 4, tag: 5, data: JSON.stringify(notice) });
  expect(loads()).toBe(2);
  chat.setSeen(true);
  chat.setSeen(false);
  // A minute out of sight is long enough for a notice to be missed, so being seen again has to
  // load the record a third time.
  await vi.advanceTimersByTimeAsync(60_000);
  chat.setSeen(true);
  expect(loads()).toBe(3);
});

test("a notice is read by who sees it, and of those before him only some still matter", async () => {
  const notice = (id: number, tag: number) => message(id, { senderRole: 0, type: 55, tag });
  // Both tags are among the changes of a group, but a past mute notice is hidden while a past
  // renaming stays.
  const [renamed, muted] = [13, 14];
  const calls = fakeBackend({
    "/cs/app-group/info": () => accept({}),
    "/cs/app-group/history": () => accept([notice(1, muted), notice(2, renamed), message(3)]),
    "/cs/app-group/read": () => accept(),
  });
  const chat = open();
  await settle();
  AppSocketClient.receive({ type: 4, tag: 5, data: JSON.stringify(notice(4, muted)) });
  const shown = chat.messages.rows.filter(({ isHidden }) => !isHidden);
  // Number 1 is gone, being a mute notice from the history. Number 4 has the same tag but came
  // live, so it is shown. The time stands above the ordinary message alone.
  expect(shown.map((row) => [row.id, chat.times.isAbove(row)])).toEqual([
    [2, false],
    [3, true],
    [4, false],
  ]);
  chat.setSeen(true);
  await vi.advanceTimersByTimeAsync(1_000);
  // The read mark goes up to 4, the notice itself, once the chat is seen.
  expect(calls.at(-1)).toEqual(["/cs/app-group/read", { groupDialogId: 5, detailId: 4 }]);
});

test("a notice that was closed stays so until there is another, and a draft still calls its members", async () => {
  const info = { notice: "周六八点抽奖" };
  group({ info });
  const chat = open();
  await settle();
  expect(chat.isNoticeShown).toBe(true);
  chat.closeNotice();
  chat.mention({ memberId: "2", memberName: "小林" });
  closeOpenedControllers();
  Container.reset(); // the app starts again
  const again = open();
  // The new controller must get the closed notice and the draft from what was stored, as the
  // container was emptied before.
  await settle();
  expect([again.isNoticeShown, again.draft.mentions]).toEqual([false, chat.draft.mentions]);
  // The fake record is spread anew for each reply, so this change reaches the next load. Closing
  // is remembered by the notice's text, and another text shows the bar again.
  info.notice = "抽奖改到周日";
  await again.info.load();
  expect(again.isNoticeShown).toBe(true);
});

// The send requests never get an answer here, so nothing but the arrival over the socket can end a
// send.
test("what is sent is over once it has arrived, however late the answer is; a picture waits for its turn", async () => {
  const calls = fakeBackend({
    "/cs/app-group/info": () => accept({}),
    "/cs/app-group/history": () => accept([]),
    "/cs/app-group/send": () => new Promise(() => {}),
  });
  const chat = open();
  await settle();
  const sent = () => calls.flatMap(([path, data]) => (path.endsWith("/send") ? [data as object] : []));
  // Plays the last request back as the user's own message, with the content and type that were
  // sent.
  const arrive = async (id: number) => {
    const data = JSON.stringify(message(id, { sender: "7", ...sent().at(-1) }));
    AppSocketClient.receive({ type: 4, tag: 5, data });
    await settle();
  };
  const picture = { url: "/a.jpg", width: 1, height: 2, file: new File([], "a") };

  chat.draft.write("先到的");
  void chat.sendText();
  await settle();
  void chat.sendText();
  expect(Toasts.current?.text).toBe("发送过于频繁，请稍后");
  void chat.sendImage(picture);
  void chat.sendImage({ ...picture, url: "/b.jpg" });
  await settle();
  // The second text was refused with a toast, and both pictures are queued; only the first text
  // has gone out.
  expect(sent()).toHaveLength(1);
  // Each arrival frees the next in turn: 1 is the text, 2 the picture a, 3 the picture b.
  for (const id of [1, 2, 3]) await arrive(id);
  // The same words as in message 1 are sent on purpose: that old message must not count as the
  // arrival of the new one, so the draft stays until number 4 comes.
  chat.draft.write("先到的");
  void chat.sendText();
  await settle();
  expect(sent()).toMatchObject([
    { content: "先到的" },
    { content: expect.stringContaining("/a.jpg") },
    { content: expect.stringContaining("/b.jpg") },
    { content: "先到的" },
  ]);
  expect(chat.draft.text).toBe("先到的");
  await arrive(4);
  expect(chat.draft.text).toBe("");
  await vi.advanceTimersByTimeAsync(5_000);
});

test("a text that arrives after its chat was opened anew doesn't hold up the next", async () => {
  const calls = fakeBackend({
    "/cs/app-group/info": () => accept({}),
    "/cs/app-group/history": () => accept([]),
    "/cs/app-group/send": () => new Promise(() => {}),
  });
  // Made by hand, not by `open`, since the test disposes of it while its text is still on the way.
  const left = new GroupChatController(openGroupChat.read({ groupId: 5 })).init();
  await settle();
  left.draft.write("一");
  void left.sendText();
  await settle();
  left.dispose();
  const chat = open();
  await settle();
  const data = JSON.stringify(message(1, { sender: "7", content: "一" }));
  AppSocketClient.receive({ type: 4, tag: 5, data });
  await settle();
  chat.draft.write("二");
  void chat.sendText();
  await settle();
  // The second request proves that the first send counts as over, although the controller that
  // began it was gone when its message arrived.
  expect(calls.filter(([path]) => path.endsWith("/send"))).toHaveLength(2);
});

test("members are mentioned by their ids, each once", async () => {
  const calls = group();
  const chat = open();
  await settle();
  chat.draft.write("@ 来");
  // The first call replaces the typed "@" at 0; the second has no place given and writes at the
  // draft's end. Of the two spaces before "来" one was typed and one comes with the mention.
  chat.mention({ memberId: "2", memberName: "小林" }, 0);
  chat.mention({ memberId: "2", memberName: "小林" });
  await chat.sendText();
  expect(calls.at(-1)?.[1]).toMatchObject({
    type: 4,
    content: '{"version":1,"text":"@小林  来@小林","mentionType":1}',
    mentions: "2",
  });
  // The fake answers with the JSON content it was sent, and the row must show the plain text in
  // it.
  expect(chat.messages.rows.at(-1)).toMatchObject({ content: "@小林  来@小林", isMine: true });
});
