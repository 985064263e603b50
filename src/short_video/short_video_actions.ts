/*
 * Carries out what taps in a short video's side bar ask for. Each function takes just the ids it
 * needs from the video's model and ends in a page, a sheet or a toast. The two that lead away from
 * the picture emit `videoPause` before anything else, even if nothing opens afterwards; following
 * does without it.
 */
import { ExpertFollows } from "../account/follow/follows.ts";
import { videoPause } from "../core/live_playback.ts";
import { AppRouter } from "../core/navigation/app_router.ts";
import { PageTrailService } from "../core/navigation/page_trail.ts";
import { PageType } from "../core/navigation/page_type.ts";
import { Session } from "../core/session.ts";
import { ExpertHomeTab } from "../expert/home/expert_home_tabs.ts";
import { showToastMessage, showUnlessTold } from "../kit/toast.ts";
import { openExpert } from "../pages/expert_pages.ts";
import { openLiveRoom } from "../pages/live_pages.ts";
import { showShortVideoCart } from "./short_video_cart_sheet.tsx";
import type { ShortVideoModel } from "./short_video_model.ts";

/** To the publisher's live room while he is live, otherwise to his home. */
export function openPublisher({ roomId, expertId }: ShortVideoModel): void {
  videoPause.emit();
  if (roomId !== null) void openLiveRoom({ liveId: roomId, expertId });
  else if (expertId === "") showToastMessage("用户不可用");
  else void openExpert({ expertId, index: ExpertHomeTab.videos });
}

export async function followPublisher({ expertId }: ShortVideoModel): Promise<void> {
  const isFollowed = await ExpertFollows.set(expertId, true);
  if (isFollowed) showToastMessage("关注成功", "top");
  // Compared with `false` instead of a plain `else`: an answer that is neither true nor false gets
  // no toast.
  if (isFollowed === false) showUnlessTold("关注失败", "top");
}

export async function openCart({ id, expertId }: ShortVideoModel): Promise<void> {
  videoPause.emit();
  // Marked before the wait for the login, so that whoever has gone elsewhere by its end gets no
  // sheet there.
  const isStillHere = AppRouter.markPlace();
  if (!(await Session.ensureLoggedIn()) || !isStillHere()) return;
  const onChosen = () => PageTrailService.recordPage(PageType.videoCart, id);
  await showShortVideoCart({ expertId, onChosen });
}
