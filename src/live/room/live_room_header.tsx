/*
 * Draws the head of a live room: the host with a follow button, the portraits of viewers, and
 * buttons to go back, close and share. What it shows comes from the page's controller, with the
 * room's own details standing in until the host's profile has loaded. Going back and closing are
 * separate paths: the back button may first ask the user to follow the host and then closes its
 * route, while the close button leaves that to `useCloseRoom`. The portraits double as the way to
 * the list of gift givers.
 */
import { ExpertFollowButton } from "../../account/follow/expert_buttons.tsx";
import { useRoute } from "../../kit/page_stack_view.tsx";
import { useView } from "../../kit/use_controller.tsx";
import { openExpert } from "../../pages/expert_pages.ts";
import { askUser } from "../../ui/dialogs/ask_user.ts";
import { formatCountWan } from "../../ui/format/numbers.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import { ExpertAvatarImage, UserAvatarImage } from "../../ui/images/logo_images.tsx";
import { openGiftPanel } from "../gifts/live_gift_panel.tsx";
import type { LivePageController } from "./live_page_controller.ts";
import styles from "./live_room_header.module.css";
import { shareRoom } from "./room_share.ts";
import { useCloseRoom } from "./use_close_room.ts";

/** Who stays so long may like to follow the host. */
const loyalMinutes = 5;

/** Who hosts the room and who watches it, and the ways out of it. */
export function LiveRoomHeaderView({ live }: { live: LivePageController }) {
  const { detail, expert } = useView(live);
  const closeRoom = useCloseRoom();
  const goBack = useWayBack(live);
  // Null until the server has counted, in which case the label stands without a number; a count of
  // 0 goes through the formatter like any other.
  const { fansCnt } = live.room;
  // Portrait and name change over together when the profile arrives, so they don't come from two
  // sources at once.
  const { userLogo, userName } = expert.data ?? { userLogo: detail.expertLogo, userName: detail.expertName };
  return (
    <header className={styles.header}>
      <button type="button" aria-label="返回" className={styles.icon} onClick={goBack}>
        <AppImage src="assets/images/common/arrow/nav_back.png" width={25} />
      </button>
      <div className={styles.host}>
        <button
          type="button"
          className={styles.who}
          onClick={() => openExpert({ expertId: detail.expertId })}
        >
          <ExpertAvatarImage src={userLogo} diameter={30} />
          <span className={styles.texts}>
            <span className={styles.name}>{userName}</span>
            <span className={styles.fans}>粉丝 {fansCnt === null ? "" : formatCountWan(fansCnt)}</span>
          </span>
        </button>
        <ExpertFollowButton
          className={styles.follow}
          expertId={detail.expertId}
          recorded={expert.data?.isFocus ?? 0}
          onTap={() => live.toggleFollowExpert(!live.isFollowed)}
        />
      </div>
      <Viewers live={live} />
      <button type="button" aria-label="关闭直播间" className={styles.icon} onClick={closeRoom}>
        <AppImage src="assets/images/live/live_room_off.png" width={24} />
      </button>
      <button type="button" aria-label="分享" className={styles.icon} onClick={() => shareRoom(detail)}>
        <AppImage src="assets/images/live/live_share.png" width={24} />
      </button>
    </header>
  );
}

/** Asks somebody who has stayed for long, and goes without following the host. */
function useWayBack(live: LivePageController): () => Promise<void> {
  // Taken while rendering, as a hook must be; the function returned below runs on a click and just
  // uses the result.
  const route = useRoute();
  return async () => {
    // Whole minutes, rounded down: 299,999 ms give 4 and ask nothing, 300,000 give 5 and reach
    // `loyalMinutes`.
    const minutes = Math.floor((Date.now() - live.enteredAt) / 60_000);
    // Without a loaded profile the question is skipped, so a slow or failed load doesn't hold up
    // the way out.
    if (!live.isFollowed && live.expert.data && minutes >= loyalMinutes) {
      const agrees = await askUser({
        title: "退出直播间",
        content: "关注主播不再错过精彩直播！",
        confirmText: "关注并退出",
        cancelText: "直接退出",
      });
      // Waits for the follow before the route closes. Declining skips it and goes straight on to
      // the close.
      if (agrees) await live.toggleFollowExpert(true);
    }
    route.close();
  };
}

function Viewers({ live }: { live: LivePageController }) {
  const { room, detail } = live;
  const { avatars, hot, giftShow, giftRankShow } = detail;
  // Has to come before the split, since splitting an empty text gives one empty entry and so one
  // portrait of nobody. The empty element keeps its place in the header, and `hot` isn't shown
  // either.
  if (avatars === "") return <div className={styles.viewers} />;
  // A tap does nothing unless `giftRankShow` is 1. The panel then opens on the ranking, with the
  // gifts as a second tab if `giftShow` is 1 as well.
  const openRank = () =>
    giftRankShow === 1 &&
    openGiftPanel({ room, tabs: giftShow === 1 ? ["gifts", "rank"] : ["rank"], first: "rank" });
  // Portraits are placed from the right, 12 pixels apart: the first three stand at 1, 13 and 25.
  // At 24 pixels wide, each overlaps its neighbour by half.
  return (
    <button type="button" className={styles.viewers} onClick={openRank}>
      <span className={styles.avatars} role="img" aria-label="礼物榜">
        {avatars.split(",").map((avatar, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: two viewers may have the same portrait
          <span key={index} className={styles.viewer} style={{ right: 12 * index + 1 }}>
            <UserAvatarImage src={avatar} diameter={24} />
          </span>
        ))}
      </span>
      {hot > 0 && <span className={styles.hot}>{formatCountWan(hot)}</span>}
    </button>
  );
}
