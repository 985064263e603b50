/*
 * Asks a signed-in user whether he wants to follow teams and opens the picker if he agrees; a
 * stored flag keeps the question from coming again.
 */
import { Session } from "../../core/session.ts";
import { StorageService } from "../../core/storage/storage_service.ts";
import { Unasked } from "../../kit/unasked.ts";
import { openTeamPicker } from "../../pages/account_pages.ts";
import { askUser } from "../../ui/dialogs/ask_user.ts";

const shownKey = "showedMatchTeamFocus2";

/** Invites a user, once, to follow teams. */
export async function showTeamFollowTip(): Promise<void> {
  if (!Session.isSignedIn || StorageService.getBool(shownKey)) return;
  // Written before the question is put, so that a refusal counts as shown, too.
  void StorageService.setBool(shownKey, true);
  const agrees = await Unasked.run(() =>
    askUser({
      look: "card",
      title: "关注喜欢的球队",
      content: "已关注球队的近期比赛会自动添加到关注频道",
      cancelText: "我知道了",
      confirmText: "去关注",
    }),
  );
  if (agrees) void openTeamPicker();
}
