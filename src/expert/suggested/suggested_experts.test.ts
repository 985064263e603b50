/*
 * Tests how `SuggestedExperts` pages through its batches of eight and what following does to them.
 * Follows reach the controller in two ways: through its own `followSelected`, and through
 * `ExpertFollows.tell`, which stands for a follow made elsewhere. Both take the expert off the
 * list and let the next ones move up.
 */
import { expect, test, vi } from "vitest";
import { ExpertFollows } from "../../account/follow/follows.ts";
import { Session } from "../../core/session.ts";
import { accept, fakeBackend, refuse, unreachable } from "../../core/testing/fake_backend.ts";
import { openController } from "../../kit/testing/open_controller.ts";
import { Toasts } from "../../kit/toast.ts";
import { SuggestedExperts } from "./suggested_experts.ts";
import { SuggestedExpert } from "./suggested_experts_api.ts";

/**
 * One expert per letter, ticked by default; ten letters make a batch of eight and one of two.
 * `shown` is a function because the batch changes between calls.
 */
const suggested = (ids = "abcdefghij") => {
  const given = [...ids].map((id) => SuggestedExpert.create({ id }));
  const experts = openController(new SuggestedExperts(given));
  return { experts, shown: () => experts.currentBatch.map(({ id }) => id).join("") };
};

test("after the last batch comes the first", () => {
  const { experts, shown } = suggested();
  const batches = [shown()];
  for (const _ of "12") {
    experts.nextBatch();
    batches.push(shown());
  }
  expect(batches).toEqual(["abcdefgh", "ij", "abcdefgh"]);
});

test("after the whole last batch was followed, the first is shown, and then the second", () => {
  const { experts, shown } = suggested("abcdefghijklmnopqr");
  experts.nextBatch();
  experts.nextBatch();
  // Of 18 experts, q and r are the whole third batch. Once they are gone that batch is empty, so
  // the controller returns to number 1 and the next one is 2.
  ExpertFollows.tell(["q", "r"], true);
  expect(shown()).toBe("abcdefgh");
  experts.nextBatch();
  expect(shown()).toBe("ijklmnop");
});

test("who taps twice before signing in follows the ticked ones once, and sees others in their place", async () => {
  Session.token = "";
  Session.askForLogin.fill(async () => {
    Session.token = "t";
    return true;
  });
  const calls = fakeBackend({ "/user/app-user-focus/add": () => accept() });
  const { experts, shown } = suggested();
  experts.toggle("c");
  // The second call comes while the first still runs and the third just after it has succeeded, so
  // they meet different guards: the single run and the time since the last follow.
  await Promise.all([experts.followSelected(), experts.followSelected()]);
  await experts.followSelected(); // the end of a double tap
  expect(calls).toEqual([["/user/app-user-focus/add", expect.objectContaining({ idList: [..."abdefgh"] })]]);
  // c was unticked and stays; the other seven have left, so i and j move up.
  expect(shown()).toBe("cij");
  ExpertFollows.tell(["i"], true); // on the expert's page
  expect(shown()).toBe("cj");
});

test("a follow that fails says so, unless the server has said why", async () => {
  const show = vi.spyOn(Toasts, "show").mockReturnValue();
  Session.token = "t";
  let reply = refuse("关注人数已达上限"); // which the network client shows
  fakeBackend({ "/user/app-user-focus/add": () => reply });
  const { experts, shown } = suggested();
  await experts.followSelected();
  expect(show).not.toHaveBeenCalled();
  // The backend reads `reply` at each request, so this changes the next answer.
  reply = unreachable;
  // This attempt is not taken for a double tap, because only a follow that succeeds sets the time
  // that is compared.
  await experts.followSelected();
  expect(show.mock.calls.map(([text]) => text)).toEqual(["关注失败"]);
  expect(shown()).toBe("abcdefgh");
});
