import { Session } from "../../core/session.ts";
import { showToastMessage } from "../../kit/toast.ts";
import { showLoadingWhile } from "../../ui/overlay/loading_overlay.tsx";
import type { Loaded } from "../../ui/page_states/loaded.ts";

/**
 * Whether somebody is signed in who can buy what is shown. It is loaded again for who has just signed in, and after a
 * failed load: either may have bought it already.
 */
export async function isReadyToBuy(loaded: Loaded<unknown>): Promise<boolean> {
  const isKnown = Session.isSignedIn && !Session.hasExpired && loaded.isCurrent;
  if (!(await Session.ensureLoggedIn())) return false;
  if (!isKnown) await showLoadingWhile(loaded.load());
  if (!loaded.isCurrent) showToastMessage("加载失败，请稍后再试");
  return loaded.isCurrent;
}
