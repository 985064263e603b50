/*
 * Checks when a deletion signs the user out, and when it must not.
 */
import { expect, test, vi } from "vitest";
import { UserService } from "../../account/user_service.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { Session } from "../../core/session.ts";
import { startWithEmptyPages } from "../../core/testing/empty_pages.ts";
import { accept, fakeBackend, refuse } from "../../core/testing/fake_backend.ts";
import { Container } from "../../kit/container.ts";
import { deleteAccount } from "./account_deletion.ts";

// Each row gives the end of the test's name, the server's reply, the token in place once it
// replies, and how many logouts are expected.
test.each([
  ["its user", accept(), "old", 1],
  ["nobody who has signed in meanwhile", accept(), "new", 0],
  ["nobody when it is refused", refuse("还有未完成的订单"), "old", 0],
])("a deletion signs out %s", async (_, reply, tokenThen, logouts) => {
  startWithEmptyPages();
  const logout = vi.spyOn(Container.put(UserService, new UserService()), "logout").mockResolvedValue();
  Session.token = "old";
  fakeBackend({
    "/user/usr-do/cancel": () => {
      // Runs after the deletion has noted the token "old" and before it compares: "new" differs,
      // so no logout follows.
      Session.token = tokenThen;
      return reply;
    },
  });
  // Not awaited yet, as it stays pending until the next line confirms the dialog.
  const deleting = deleteAccount();
  AppRouter.stack.top!.close("confirm");
  await deleting;
  expect(logout).toHaveBeenCalledTimes(logouts);
});
