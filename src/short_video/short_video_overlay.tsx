/*
 * Draws what lies on top of a feed video: a full-size button for taps and holds, the caption, an
 * optional full-screen button and seek bar, the publisher's side bar, and two small pills for
 * progress and speed. These components hold no playback state of their own. They get the video and
 * the play flags as props and report touches through callbacks, so whoever renders them decides
 * what a tap does. Two values come from elsewhere: the follow state from useFollows and the
 * position from the player.
 */
import { memo, type ReactNode } from "react";
import { useFollows } from "../account/follow/follows.ts";
import { useBusy } from "../kit/use_busy.ts";
import { useView } from "../kit/use_controller.tsx";
import { playTime } from "../ui/format/clock_digits.ts";
import { AppImage } from "../ui/images/app_image.tsx";
import { ExpertAvatarImage } from "../ui/images/logo_images.tsx";
import { ExpandableTextView } from "../ui/text/expandable_text_view.tsx";
import type { VideoPlayer } from "../ui/video/video_player.ts";
import type { ShortVideoModel } from "./short_video_model.ts";
import styles from "./short_video_overlay.module.css";
import { usePress } from "./use_press.ts";

interface ShortVideoOverlayProps {
  video: ShortVideoModel;
  isPlaying: boolean;
  /**
   * Separate from isPlaying, which only sets the label and data-playing: the caller decides when
   * the icon shows.
   */
  showsPlayImage: boolean;
  /**
   * Decides on the full-screen button. It is a prop beside video.isLandscape because the backend's
   * word may differ from what the player finds.
   */
  isLandscape: boolean;
  onTap: () => void;
  /** A finger that stays presses until it leaves. */
  onPress: (isPressed: boolean) => void;
  onFullScreen: () => void;
  /** The seek bar. */
  children: ReactNode;
}

/** Lies over a video of the feed, takes its taps and says what it is about. */
export function ShortVideoOverlay({
  video,
  isPlaying,
  showsPlayImage,
  isLandscape,
  onTap,
  onPress,
  onFullScreen,
  children,
}: ShortVideoOverlayProps) {
  const [, run] = useBusy();
  // A hold of 500 ms calls onPress(true), and the click that ends it doesn't count as a tap, so
  // letting go never toggles playback as well.
  const press = usePress({ onTap: () => void run(async () => onTap()), onPress });
  return (
    <>
      <button
        type="button"
        aria-label={isPlaying ? "暂停视频" : "播放视频"}
        className={styles.area}
        data-playing={isPlaying}
        {...press}
      >
        {showsPlayImage && <AppImage src="assets/images/video/short_video_play.png" width={64} height={54} />}
      </button>
      <Caption video={video} />
      {isLandscape && (
        <button type="button" className={styles.full_screen} onClick={onFullScreen}>
          <AppImage src="assets/images/video/short_video_portrite.png" width={16} />
          全屏观看
        </button>
      )}
      {video.type === "video" && <div className={styles.seek_bar}>{children}</div>}
    </>
  );
}

/**
 * Kept outside the component so that the text view gets the same object at each render.
 */
const titleStyle = { fontSize: 15, lineHeight: 1.2 };

/**
 * Memoised on the video object: when only isPlaying or showsPlayImage changes, the caption isn't
 * rendered again. This needs the caller to pass the same object for the same video. An empty name
 * or title leaves out its element, while the time keeps its paragraph.
 */
const Caption = memo(({ video: { publicerName, title, publicTime } }: { video: ShortVideoModel }) => (
  <div className={styles.caption}>
    {publicerName !== "" && <p className={styles.publisher}>@{publicerName}</p>}
    {title !== "" && (
      <ExpandableTextView
        text={title}
        lines={2}
        expandLabel=" 展开"
        collapseLabel=" 收起"
        style={titleStyle}
      />
    )}
    <p className={styles.time}>{publicTime}</p>
  </div>
));

interface ShortVideoSideBarProps {
  video: ShortVideoModel;
  onAvatar: () => void;
  onFollow: () => void;
  onCart: () => void;
}

/** The publisher and what he sells. */
export function ShortVideoSideBar({ video, onAvatar, onFollow, onCart }: ShortVideoSideBarProps) {
  const { publicerName, publisherLogo, roomId, expertShopCnt } = video;
  // isFocus is also true while the backend hasn't said, so on that word alone the follow button
  // stays away rather than being offered to somebody who may follow already.
  const isFollowed = useFollows(video.expertId, video.isFocus);
  return (
    <aside className={styles.side_bar}>
      <div className={styles.avatar_block}>
        <button
          type="button"
          aria-label={roomId === null ? publicerName : `${publicerName}正在直播`}
          className={styles.avatar}
          data-live={roomId !== null}
          onClick={onAvatar}
        >
          <ExpertAvatarImage src={publisherLogo} diameter={48} />
          {roomId !== null && <span className={styles.live}>直播</span>}
        </button>
        {!isFollowed && (
          <button type="button" aria-label="关注" className={styles.follow} onClick={onFollow}>
            <span>
              <AppImage src="assets/images/video/short_video_add.png" width={11} />
            </span>
          </button>
        )}
      </div>
      {expertShopCnt > 0 && (
        <button type="button" aria-label={`${expertShopCnt}件商品`} className={styles.cart} onClick={onCart}>
          <AppImage src="assets/images/video/video_shopping_yellow.png" width={36} />
          <span>{expertShopCnt}</span>
        </button>
      )}
    </aside>
  );
}

/** Where the finger on the seek bar is. */
export function ShortVideoProgress({ player }: { player: VideoPlayer }) {
  // Reads the position from the player itself, so the caller needn't pass it down at every step of
  // playback.
  const { position, duration } = useView(player, "progress");
  return (
    <p className={`${styles.pill} ${styles.progress}`}>
      {playTime(position)} / {playTime(duration)}
    </p>
  );
}

export const ShortVideoSpeedBadge = () => (
  <p className={`${styles.pill} ${styles.speed}`}>
    <svg width="16" height="16" viewBox="0 0 16 16" fill="#fff" aria-hidden="true">
      <path d="M2 3.5 8 8l-6 4.5zM8 3.5 14 8l-6 4.5z" />
    </svg>
    2倍速
  </p>
);
