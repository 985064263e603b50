/*
 * Plays a live stream of the match, with a cover for trouble and controls on top. The controller
 * owns the stream, the chosen source and the kind of cover; this view redraws from them and passes
 * back what the user does. Full screen and whether a source is being picked are the view's own
 * state. The layers are drawn in order: picture, play button, cover.
 */
import { useRef, useState } from "react";
import { useController, useView } from "../../../kit/use_controller.tsx";
import {
  StreamConnecting,
  StreamCover,
  StreamIconButton,
  StreamMuteButton,
  StreamPlayButton,
  StreamTrouble,
} from "../../../live/player/stream_view.tsx";
import { ShareSheet } from "../../../media/share/share_sheet.tsx";
import type { StreamPicture } from "../../../platform/stream_player.ts";
import { BackArrowButton } from "../../../ui/bars/back_arrow_button.tsx";
import { useFullScreen } from "../../../ui/use_full_screen.ts";
import { useSeen } from "../../../ui/use_seen.ts";
import { VideoPlace } from "../../../ui/video/video_place.tsx";
import type { MatchDetailController } from "../match_detail_controller.ts";
import styles from "./match_live_video.module.css";
import { MatchLiveVideoController, type VideoCover } from "./match_live_video_controller.ts";
import { PlayerBox } from "./player_box.tsx";

/**
 * One entry for each kind of cover, looked up by that kind, so a new kind needs a message here.
 */
const messages = {
  connecting: <StreamConnecting text="连接中" />,
  offline: "当前网络环境不稳定，请检查网络设置", // without a picture: it could not be loaded
  failed: <StreamTrouble text="视频源异常 请换数据源" />,
  ended: <StreamTrouble text="直播已结束" />,
};

/** Plays one of the match's streams in place of its head. */
export function MatchLiveVideoView({ match }: { match: MatchDetailController }) {
  const video = useController(MatchLiveVideoController, () => new MatchLiveVideoController(match));
  // Subscribes to the stream, so a change of player or a pause redraws the view.
  const { player, isPaused } = useView(video.stream);
  const { isFull, turn } = useFullScreen();
  const [isPicking, setPicking] = useState(false);
  const box = useRef<HTMLDivElement>(null);
  // Tells the controller whenever the box comes into sight or leaves it.
  useSeen(box, (isSeen) => video.setSeen(isSeen));
  const pickSource = async () => {
    // Set before the wait, so the controls are gone while the choice is open; they return once the
    // switch has finished, whether or not another source was taken.
    setPicking(true); // the sources lie where the controls are
    await video.switchSource(isFull);
    setPicking(false);
  };
  return (
    <PlayerBox
      ref={box}
      height={211}
      isFull={isFull}
      controls={
        !isPicking && (
          <MatchLiveVideoControls
            player={player}
            isFull={isFull}
            onBack={isFull ? turn : () => match.closePlayer()}
            onMuted={(isMuted) => video.log("mute toggled", { isMuted })}
            onPickSource={pickSource}
            onTurn={turn}
          />
        )
      }
    >
      <VideoPlace player={player} />
      {isPaused && <StreamPlayButton onTap={() => video.play()} />}
      {video.cover && <Cover kind={video.cover} video={video} />}
    </PlayerBox>
  );
}

/**
 * The source's image fills in only until the stream has rendered video. After that the cover has
 * no image of its own, so a message such as "连接中" comes without the still picture.
 */
function Cover({ kind, video }: { kind: VideoCover; video: MatchLiveVideoController }) {
  const image = video.stream.hasRenderedVideo ? undefined : video.selectedSource?.image;
  // A failed source gets an opaque cover and no image, even if it has one and nothing was rendered
  // yet.
  const isOpaque = kind === "failed";
  return (
    <StreamCover image={isOpaque ? undefined : image} isOpaque={isOpaque}>
      {messages[kind]}
    </StreamCover>
  );
}

interface ControlsProps {
  player: StreamPicture;
  isFull: boolean;
  /**
   * Serves both the back arrow and "关闭直播": in full screen either one only leaves full screen, and
   * otherwise it closes the player.
   */
  onBack: () => void;
  onMuted: (isMuted: boolean) => void;
  /**
   * Its promise isn't awaited by the button; the controls vanish through `isPicking` instead.
   */
  onPickSource: () => void;
  onTurn: () => void;
}

/**
 * Holds no state: each tap goes to the parent, apart from sharing, which opens its sheet from
 * here. The full-screen button keeps one icon for both directions and changes only its label.
 */
function MatchLiveVideoControls({ player, isFull, onBack, onMuted, onPickSource, onTurn }: ControlsProps) {
  const share = () => ShareSheet.show({}, { shareKey: "ctjco" });
  return (
    <div className={styles.controls} data-full={isFull}>
      <div className={`${styles.row} ${styles.top}`}>
        <BackArrowButton onTap={onBack} />
        <span className={styles.gap} />
        <StreamIconButton
          label="关闭直播"
          icon="assets/images/match/common/match_live_off.png"
          size={18}
          onTap={onBack}
        />
        <button type="button" className={styles.source} onClick={onPickSource}>
          <span>换数据源</span>
        </button>
        <StreamIconButton
          label="分享"
          icon="assets/images/common/share/share_white.png"
          size={20}
          onTap={share}
        />
      </div>
      <div className={styles.row}>
        <StreamMuteButton player={player} onMuted={onMuted} />
        <span className={styles.gap} />
        <StreamIconButton
          label={isFull ? "退出全屏" : "全屏"}
          icon="assets/images/match/common/match_live_portrite.png"
          onTap={onTurn}
        />
      </div>
    </div>
  );
}
