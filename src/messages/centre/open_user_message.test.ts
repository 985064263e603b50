import { expect, test, vi } from "vitest";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { Session } from "../../core/session.ts";
import { leadsSomewhere, openUserMessage } from "./open_user_message.ts";
import { UserMessageModel } from "./user_messages.ts";

test.each<[message: object, path: string | undefined, args?: object]>([
  [{ type2: 201, relateData: "7" }, "/home/packDetail/payForPack", { packId: 7 }],
  [{ type2: 202, relateData: 7 }, "/expert/packagepoint", { packId: 7 }],
  [{ type2: 205, relateData: "7" }, "/expert/viewpoint", { planId: 7 }],
  [{ type2: 105 }, "/my/coupons"],
  [{ type2: 203, relateData: "zq-1" }, "/customModel"],
  [{ type2: 203, relateData: "x?a=/../" }, undefined],
  [{ type2: 208, relateData: "no number" }, undefined],
  [{ type2: 204 }, undefined],
  [{ type2: 210, relateData: "7" }, undefined],
  [{ type2: 101, path: '{"path":"/freePlan"}' }, "/freePlan"],
  [{ type2: 205, relateData: "7", path: "/match/filter" }, "/match/filter"],
])("%j leads to %s", async (message, path, args = {}) => {
  Session.token = "t"; // nobody else gets messages
  const push = vi.spyOn(AppRouter, "push").mockResolvedValue(undefined);
  await openUserMessage(UserMessageModel.fromJson(message));
  expect(push.mock.lastCall?.[0]).toBe(path);
  if (path) expect(push.mock.lastCall?.[1] ?? {}).toMatchObject(args);
});

test("only what leads somewhere says so", () => {
  const leads = (message: Partial<UserMessageModel>) => leadsSomewhere(UserMessageModel.create(message));
  expect([leads({ type2: 103 }), leads({ type2: 101 }), leads({ type2: 101, path: "/match" })]).toEqual([
    true,
    false,
    true,
  ]);
});
