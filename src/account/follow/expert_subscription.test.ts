/*
 * Follows the same expert three times and counts the dialogs on the route stack after each. The
 * first two follows must bring no question, because the route has changed or the page for an
 * invite code is due. Neither may use up the one question, which the third follow still has to
 * bring.
 */
import { expect, test, vi } from "vitest";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { Session } from "../../core/session.ts";
import { startWithEmptyPages } from "../../core/testing/empty_pages.ts";
import { accept, fakeBackend } from "../../core/testing/fake_backend.ts";
import { pause } from "../../kit/pause.ts";
import { askForInviteCodeSoon } from "../login/newcomer.ts";
import { wasSubscriptionOffered } from "./expert_subscription.ts";
import { ExpertFollows } from "./follows.ts";

const questions = () => AppRouter.stack.routes.filter(({ kind }) => kind === "dialog").length;

test("a follow leads to a question, unless the user has gone on or is asked for an invite code", async () => {
  Session.token = "t";
  startWithEmptyPages();
  let meanwhile = () => {};
  // `meanwhile` runs while the request is being answered, so the route changes after the follow
  // was sent but before its result is known.
  fakeBackend({
    "/user/app-user-focus/add": () => {
      meanwhile();
      return accept();
    },
  });
  const follow = async () => {
    await ExpertFollows.set("7", true);
    await pause(50);
    return questions();
  };
  meanwhile = () => void AppRouter.open("/elsewhere");
  expect(await follow()).toBe(0);
  expect(wasSubscriptionOffered).toBe(true); // so that nothing else asks about notifications

  meanwhile = () => {};
  askForInviteCodeSoon();
  expect(await follow()).toBe(0);
  await vi.waitFor(() => expect(AppRouter.currentRoute).toBe("/my/bindExpertCode"));
  AppRouter.stack.pop();
  await pause();
  // Nothing stands in the way any more.
  await ExpertFollows.set("7", true);
  await vi.waitFor(() => expect(questions()).toBe(1));
});
