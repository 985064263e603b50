/*
 * Tests the service and group chats by calling the endpoints' handlers directly, as the user whose
 * id `ask` passes along. Each test gets its own backend under a fake clock, so replies and time
 * limits are reached by advancing timers, not by waiting.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { Backend, type Caller } from "../backend.ts";
import { groupChatEndpoints } from "./group_chats.ts";
import { serviceChatEndpoints } from "./service_chats.ts";

let backend: Backend;

beforeEach(() => {
  // The clock is faked before the backend is made, so that nothing in it starts on real time.
  vi.useFakeTimers({ now: new Date(2026, 2, 7, 20, 40) });
  backend = new Backend();
  serviceChatEndpoints(backend);
  groupChatEndpoints(backend);
});
afterEach(() => backend.close());

const caller = (userId: string): Caller => ({ userId, headers: {} });
// biome-ignore lint/suspicious/noExplicitAny: each reply has its own shape
const ask = (path: string, data: unknown, userId = "1000001"): any =>
  backend.endpoints.get(`/cs/${path}`)!(data, caller(userId));

test("the service answers, and the conversation counts what was not read", () => {
  const conversation = () => ask("app-dialog/serviceList", {})[0];
  const { id: dialogId, serviceId } = conversation();
  // What was unread before is cleared, so the 1 expected below is the reply alone.
  ask("app-dialog/read", { detailId: 0 });
  const sent = ask("app-dialog/send", { dialogId, type: 1, content: "有什么套餐" });
  vi.advanceTimersByTime(2_000);
  expect(conversation()).toMatchObject({ unReadCnt: 1, lastType: 12 });
  const { list } = ask("app-dialog/list", { minId: 0, serviceId });
  expect(list[1]).toMatchObject({ id: sent.id, send: 1, content: "有什么套餐" });
  ask("app-dialog/revokeMessage", sent.id);
  // This goes past the 300 seconds within which a message can be recalled.
  vi.advanceTimersByTime(400_000);
  expect(() => ask("app-dialog/revokeMessage", sent.id)).toThrow("无法撤回");
});

test("who has only looked at an expert's service has no conversation with it", () => {
  const count = () => ask("app-dialog/serviceList", {}).length;
  const before = count();
  const { id: dialogId } = ask("app-dialog/list", { minId: 0, serviceId: 1001 });
  expect(count()).toBe(before);
  ask("app-dialog/send", { dialogId, type: 1, content: "在吗" });
  expect(count()).toBe(before + 1);
});

test("who is muted in a group can write in the others", () => {
  // The muted id is the user that `ask` takes by default. The groups start from shared member
  // objects, so this test fails if firstGroups stops copying them.
  backend.controls.get("POST /demo/group")!.run({ groupId: 502, mutes: "1000001" });
  const say = (dialogId: number) => ask("app-group/send", { dialogId, type: 1, content: "在" });
  expect(() => say(502)).toThrow("禁言");
  expect(say(501)).toMatchObject({ content: "在" });
});

test("members of a group read each other, and hear when they are mentioned", () => {
  const groupOf = (userId: string) => ask("app-group/list", {}, userId)[0];
  ask("app-group/read", { groupDialogId: 0, detailId: 0 }, "1000002");
  ask("app-group/send", {
    dialogId: 501,
    type: 1,
    content: "@小林 来了吗",
    mentionType: 1,
    mentions: "1000002",
  });
  expect(groupOf("1000002")).toMatchObject({ unReadCnt: 1, isAt: 1, content: "@小林 来了吗" });
  const page = ask("app-group/history", { groupDialogId: 501, minId: 0 }, "1000002");
  expect(page).toHaveLength(200);
  // A page runs from old to new, so its first id asks for the page before it.
  expect(
    ask("app-group/history", { groupDialogId: 501, minId: page[0].id }, "1000002").at(-1).id,
  ).toBeLessThan(page[0].id);
  // firstGroups enters the first two users in this group, and 1000003 isn't one of them.
  expect(() => ask("app-group/history", { groupDialogId: 501, minId: 0 }, "1000003")).toThrow("不在该群聊");
});
