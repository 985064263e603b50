/*
 * Checks how a raw push is reduced to plain texts and a jump, and when that jump announces a live
 * room.
 */
import { expect, test } from "vitest";
import { jumpPathOf, liveStartIn, readPushPayload } from "./push_payload.ts";

const jump = { path: "/expert/viewpoint", arguments: { id: 7 } };
const text = JSON.stringify(jump);

// Each row gives the raw extraMap, the extras made of it and the path found in them. A text that
// was cut off is kept because it begins with a brace, yet it has no path.
test.each<[name: string, extraMap: unknown, extras: string, path: string]>([
  ["a jump as text", { slh: text }, text, jump.path],
  ["a jump as an object, all of it as text", JSON.stringify({ slh: jump }), text, jump.path],
  ["nothing but a jump", jump, text, jump.path],
  ["a bare path", "/freePlan", "/freePlan", "/freePlan"],
  ["something else", { other: 1 }, "", ""],
  ["a text that says nothing", "hello", "", ""],
  ["a jump that was cut off", '{"path":"/a', '{"path":"/a', ""],
  ["nothing", undefined, "", ""],
])("a push leads where %s says", (_name, extraMap, extras, path) => {
  // The trace id stands only in rawExtras, as a number, and must come out as the text "5"; the
  // missing summary becomes empty.
  const payload = readPushPayload({ title: "t", extraMap, rawExtras: { traceId: 5 } });
  expect(payload).toEqual({ title: "t", summary: "", traceId: "5", extras });
  expect(jumpPathOf(extras)).toBe(path);
});

test("only a complete announcement of a booked room is one", () => {
  const start = (args: object) => liveStartIn(JSON.stringify({ path: "/a", arguments: args }));
  expect(start({ pushCode: "roomAppointment", expertId: "3", roomId: 5 })).toEqual({
    expertId: "3",
    roomId: 5,
  });
  // Without the expert or without the push code there is no announcement.
  expect(start({ pushCode: "roomAppointment", roomId: 5 })).toBeNull();
  expect(start({ expertId: "3", roomId: 5 })).toBeNull();
});
