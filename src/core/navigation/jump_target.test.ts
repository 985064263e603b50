/*
 * Checks how a link's text becomes a jump target, and that members of the wrong type fall back to
 * defaults instead of failing.
 */
import { expect, test } from "vitest";
import { JumpTarget } from "./jump_target.ts";

test.each(["", "  ", "[]", "5", "null", "{"])("%j holds no link", (text) => {
  expect(JumpTarget.parse(text)).toBeNull();
});

test("a link's target may stand in it as JSON text", () => {
  // Text is nested three deep here: the link, its href and the arguments in that are each decoded
  // on their own.
  const href = JSON.stringify({ path: " /expert/detail ", arguments: '{"id":7}' });
  expect(JumpTarget.parse(JSON.stringify({ href, title: " 专家 ", subTitle: 5 }))).toEqual({
    showType: 3,
    title: "专家",
    subTitle: "5",
    imgUrl: "",
    path: "/expert/detail",
    arguments: { id: 7 },
    expireTime: null,
  });
});

// A time without a zone counts as UTC+8, so 04:05:06 on 3 February is 20:05:06 UTC on the 2nd.
test.each<[member: object, read: Partial<JumpTarget>]>([
  [{ showType: "5" }, { showType: 5 }],
  [{ showType: 2.9 }, { showType: 2 }],
  [{ showType: "many" }, { showType: 3 }],
  [{ href: "no object" }, { path: "", arguments: {} }],
  [{ href: { path: "/a", arguments: [1] } }, { path: "/a", arguments: {} }],
  [{ expireTime: "2026-02-03 04:05:06" }, { expireTime: new Date("2026-02-03T04:05:06+08:00") }],
  [{ expireTime: "soon" }, { expireTime: null }],
])("%j is read as %o", (member, read) => {
  expect(JumpTarget.parse(JSON.stringify(member))).toMatchObject(read);
});
