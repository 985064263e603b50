import { AppRouter } from "../../core/navigation/app_router.ts";
import { Session } from "../../core/session.ts";
import { StorageService } from "../../core/storage/storage_service.ts";
import { Unasked } from "../../kit/unasked.ts";
import { openTeamPicker } from "../../pages/account_pages.ts";

const shownKey = "showedMatchTeamFocus2";

/** Invites a user, once, to follow teams, as long as he looks at the matches of his. */
export async function showTeamFollowTip(isLooking: () => boolean): Promise<void> {
  const isDue = () => isLooking() && Session.isSignedIn && !StorageService.getBool(shownKey);
  if (!isDue()) return;
  const isStillHere = AppRouter.markPlace();
  const { askUser } = await import("../../ui/dialogs/ask_user.ts");
  if (!isStillHere() || !isDue()) return;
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
