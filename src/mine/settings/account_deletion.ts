/*
 * Carries out the deletion of an account, stopping when the user declines or the server refuses.
 * Only after a success does it sign the user out and return to the first page.
 */
import { UserService } from "../../account/user_service.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { AppNetwork } from "../../core/net/api_client.ts";
import { Session } from "../../core/session.ts";
import { Container } from "../../kit/container.ts";
import { Single } from "../../kit/tasks.ts";
import { showToastMessage } from "../../kit/toast.ts";
import { askUser } from "../../ui/dialogs/ask_user.ts";
import { showLoadingWhile } from "../../ui/overlay/loading_overlay.tsx";

const cancelAccount = () => AppNetwork.submit("/user/usr-do/cancel");

/**
 * Kept by the module, so that all callers share one runner.
 */
const deletions = new Single();

/** Asks once more, deletes the account and leaves nothing of it on this phone. */
export const deleteAccount = () =>
  deletions.run(async () => {
    const agrees = await askUser({
      look: "card",
      content: "确定注销账户吗",
      confirmText: "注销",
    });
    if (!agrees) return;
    // Noted just before the request, so that the comparison below covers the time the server takes
    // to answer.
    const { token } = Session;
    const { success } = await showLoadingWhile(cancelAccount());
    console.log(`注销成功: ${success}`);
    if (!success) return;
    showToastMessage("注销成功");
    if (token !== Session.token) return; // somebody else has signed in meanwhile
    await Container.find(UserService).logout();
    // Like the logout, this is skipped after a change of token, so the new user's pages stay open.
    AppRouter.stack.popUntil(({ isFirst }) => isFirst);
  });
