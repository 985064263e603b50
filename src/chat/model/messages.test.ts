import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { Session } from "../../core/session.ts";
import { chatMessageFromGroup } from "../group/chat_message_from_group.ts";
import { chatMessageFromDialog } from "../service/chat_message_from_dialog.ts";
import { chatMessageTimeLabel, chatTimeOf } from "./chat_time.ts";
import { ChatDialogMessage, ChatDialogPage } from "./dialog_message.ts";
import { ChatGroupMessageModel, groupMessageAtKind } from "./group_message.ts";
import { parseMentionContent } from "./mentions.ts";
import { ChatMessageContentType, ChatMessageSendType, chatContentTypeOf } from "./message_codes.ts";
import { chatMessagePreviewText } from "./message_preview.ts";

beforeEach(() => {
  vi.useFakeTimers({ now: new Date("2026-02-01T10:30+08:00") });
  Session.userId = "12";
});
afterEach(() => {
  Session.userId = "";
});

test.each([
  [true, true],
  [1, true],
  ["True", true],
  [0, false],
  ["yes", false],
  [undefined, false],
])("a message with the recall mark %j is recalled: %j", (isRevoke, expected) => {
  expect(ChatDialogMessage.fromJson({ isRevoke }).isRevoke).toBe(expected);
});

test.each([
  ["2026-02-01 09:05:00", "09:05"],
  [String(Date.parse("2026-01-31T21:40+08:00")), "01-31 21:40"], // yesterday, and another month
  [String(Date.parse("2025-03-07T09:05+08:00") / 1000), "2025-03-07 09:05"],
])("the time %s reads %s", (createTime, label) => {
  expect(chatMessageTimeLabel(chatTimeOf(createTime)!.getTime())).toBe(label);
});

test("yesterday is called so within a month", () => {
  vi.setSystemTime(new Date("2026-02-08T00:00+08:00"));
  expect(chatMessageTimeLabel(Date.parse("2026-02-07T23:59+08:00"))).toBe("昨天 23:59");
  expect(chatTimeOf("null")).toBe(null);
});

test.each([
  ["plain", { content: "hi @12" }, 0],
  ["the server's mark", { isAt: "2" }, 2],
  ["ids beside the text", { content: "hi", memberIds: "3, 12" }, 1],
  ["others", { content: "hi", memberIds: "3,4", mentionType: 1 }, 0],
  ["a list of members", { mentions: [{ userId: 12 }, { id: 3 }] }, 1],
  ["everybody, in the content", { content: '{"version":1,"text":"hi","mentionType":2}' }, 2],
])("who is mentioned by %s", (_name, message, kind) => {
  expect(groupMessageAtKind(ChatGroupMessageModel.fromJson(message))).toBe(kind);
});

test("a conversation stays readable when the id of a card comes as a number", () => {
  const { list } = ChatDialogPage.fromJson({ list: [{ content: "在吗" }, { content: 3001 }] });
  expect(list.map(({ content }) => content)).toEqual(["在吗", "3001"]);
  expect(ChatGroupMessageModel.fromJson({ content: 3001 }).content).toBe("3001");
});

test.each([
  [ChatMessageSendType.userToKf, true],
  [ChatMessageSendType.kfToUser, false],
  [ChatMessageSendType.notice, true],
  [ChatMessageSendType.systemToUser, true],
])(
  "of what this version doesn't know only what the staff says is shown: %i is hidden: %s",
  (send, isHidden) => {
    const message = ChatDialogMessage.fromJson({ send, type: 99, content: '{"a":1}' });
    expect(chatMessageFromDialog(message).isHidden).toBe(isHidden);
  },
);

test("a message is shown in one line", () => {
  const preview = (content: string, type: number) =>
    chatMessagePreviewText(content, chatContentTypeOf(type), "周末");
  expect(preview('{"text":"@老周 在吗","mentionType":1}', 4)).toBe("@老周 在吗");
  expect(preview("12", ChatMessageContentType.orderPack)).toBe("[套餐]周末");
  expect(preview("12", 15)).toBe("[多个方案]");
  expect(preview("12", 99)).toBe("");
  expect(parseMentionContent("[1]").text).toBe("[1]");
});

test.each([
  '{"text":{"toString":1}}',
  '{"text":"","mentionType":{"toString":1}}',
  '{"text":"","mentions":[{"id":{"toString":1}}]}',
])("no member's text keeps the others from reading the group: %s", (content) => {
  const message = ChatGroupMessageModel.fromJson({ content, type: ChatMessageContentType.text });
  expect(chatMessageFromGroup(message).content).toBe("");
});
