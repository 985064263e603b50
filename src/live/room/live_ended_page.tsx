/*
 * Takes the place of the room once its broadcast is over, and draws the host, his next broadcast
 * and the countdown from the room's controller. That controller also does the work behind the
 * buttons: taps are logged through it, and following goes through its toggleFollowExpert. Leaving
 * closes the route, while the countdown hook leads on by itself.
 */
import { useEffect } from "react";
import { useFollows } from "../../account/follow/follows.ts";
import { useRoute } from "../../kit/page_stack_view.tsx";
import { useBusy } from "../../kit/use_busy.ts";
import { useView } from "../../kit/use_controller.tsx";
import { openExpert } from "../../pages/expert_pages.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import { ExpertAvatarImage } from "../../ui/images/logo_images.tsx";
import { NextLivePreviewCard } from "../appointments/next_live_preview_card.tsx";
import { LiveLuckyBags } from "../lucky_bags/live_lucky_bag_entry.tsx";
import styles from "./live_ended_page.module.css";
import type { LivePageController } from "./live_page_controller.ts";
import { RoomBackdrop } from "./room_backdrop.tsx";
import { useNextRoomCountdown } from "./use_next_room_countdown.ts";

/** In place of a room whose host has stopped: who that was, and what comes next. */
export function LiveEndedPage({ live }: { live: LivePageController }) {
  const { detail } = useView(live);
  const { close } = useRoute();
  // At 0 the line about the jump isn't drawn, so the page shows no countdown while there is
  // nothing to count.
  const secondsLeft = useNextRoomCountdown(live);
  const { expertId, expertLogo, expertName, hot } = detail;
  // The host may have announced his next broadcast during this one.
  useEffect(() => void live.announced.load(), [live]);
  const leave = () => {
    live.logAction("停播页点击关闭");
    close();
  };
  const openHost = () => {
    live.logAction("停播页点击专家头像");
    void openExpert({ expertId });
  };
  return (
    <div className={styles.page}>
      <RoomBackdrop live={live} />
      <LiveLuckyBags live={live} />
      <button type="button" aria-label="关闭" className={styles.close} onClick={leave}>
        <AppImage src="assets/images/live/live_close.png" width={20} />
      </button>
      <h1 className={styles.title}>直播已结束</h1>
      <p className={styles.hot}>热度{hot}</p>
      <button type="button" aria-label={expertName} onClick={openHost}>
        <ExpertAvatarImage src={expertLogo} diameter={66} />
      </button>
      <p className={styles.name}>{expertName}</p>
      <FollowButton live={live} />
      <div className={styles.next}>
        <NextLivePreviewCard live={live} />
      </div>
      {secondsLeft > 0 && <p className={styles.countdown}>{secondsLeft}秒后跳转至下一直播间</p>}
    </div>
  );
}

/** Keeps its place once the host is followed. */
function FollowButton({ live }: { live: LivePageController }) {
  // Until the host's profile has loaded, isFocus counts as 0.
  const isFollowed = useFollows(live.detail.expertId, live.expert.data?.isFocus ?? 0);
  const [isBusy, run] = useBusy();
  // The promise is handed back so that useBusy can keep the button disabled until the request is
  // done and the profile has been loaded again. Without it a second tap could send the same
  // request.
  const follow = () => {
    live.logAction("停播页点击加关注");
    return live.toggleFollowExpert(true);
  };
  // This return has to stay below the hooks, since React needs them called in the same order on
  // every render, followed or not.
  if (isFollowed) return <div className={styles.followed} />;
  return (
    <button type="button" className={styles.follow} disabled={isBusy} onClick={() => run(follow)}>
      <AppImage src="assets/images/video/short_video_add.png" width={14} />
      加关注
    </button>
  );
}
