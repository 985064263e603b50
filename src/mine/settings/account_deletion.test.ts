import { expect, test, vi } from "vitest";
import { UserService } from "../../account/user_service.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { Session } from "../../core/session.ts";
import { startWithEmptyPages } from "../../core/testing/empty_pages.ts";
import { accept, fakeBackend } from "../../core/testing/fake_backend.ts";
import { Container } from "../../kit/container.ts";
import { deleteAccount } from "./account_deletion.ts";

test.each([
  ["its user", "old", 1],
  ["nobody who has signed in meanwhile", "new", 0],
])("a deletion signs out %s", async (_, tokenThen, logouts) => {
  startWithEmptyPages();
  const logout = vi.spyOn(Container.put(UserService, new UserService()), "logout").mockResolvedValue();
  Session.token = "old";
  fakeBackend({
    "/user/usr-do/cancel": () => {
      Session.token = tokenThen;
      return accept();
    },
  });
  const deleting = deleteAccount();
  AppRouter.stack.top!.close("confirm");
  await deleting;
  expect(logout).toHaveBeenCalledTimes(logouts);
});
