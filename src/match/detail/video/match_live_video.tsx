import { useRef } from "react";
import { useController, useView } from "../../../kit/use_controller.tsx";
import {
  StreamConnecting,
  StreamCover,
  StreamPictureView,
  StreamPlayButton,
  StreamTrouble,
} from "../../../live/player/stream_view.tsx";
import { ShareSheet } from "../../../media/share/share_sheet.tsx";
import { BackArrowButton } from "../../../ui/bars/back_arrow_button.tsx";
import { AppImage } from "../../../ui/images/app_image.tsx";
import { useFullScreen } from "../../../ui/use_full_screen.ts";
import { useSeen } from "../../../ui/use_seen.ts";
import type { MatchDetailController } from "../match_detail_controller.ts";
import styles from "./match_live_video.module.css";
import { MatchLiveVideoController, type VideoCover } from "./match_live_video_controller.ts";
import { PlayerBox } from "./player_box.tsx";

const messages = {
  connecting: <StreamConnecting text="连接中" />,
  offline: "当前网络环境不稳定，请检查网络设置", // without a picture: it could not be loaded
  failed: <StreamTrouble text="视频源异常 请换数据源" />,
  ended: <StreamTrouble text="直播已结束" />,
};

/** Plays one of the match's streams in place of its head. */
export function MatchLiveVideoView({ match }: { match: MatchDetailController }) {
  const video = useController(MatchLiveVideoController, () => new MatchLiveVideoController(match));
  const { player, isPaused } = useView(video.stream);
  const { isFull, turn } = useFullScreen();
  const box = useRef<HTMLDivElement>(null);
  useSeen(box, (isSeen) => video.setSeen(isSeen));
  return (
    <PlayerBox
      ref={box}
      height={211}
      isFull={isFull}
      controls={
        <MatchLiveVideoControls
          video={video}
          isFull={isFull}
          onBack={isFull ? turn : () => match.closePlayer()}
          onTurn={turn}
        />
      }
    >
      <StreamPictureView player={player} />
      {isPaused && <StreamPlayButton onTap={() => video.play()} />}
      {video.cover && <Cover kind={video.cover} video={video} />}
    </PlayerBox>
  );
}

function Cover({ kind, video }: { kind: VideoCover; video: MatchLiveVideoController }) {
  const image = video.stream.hasRenderedVideo ? undefined : video.selectedSource?.image;
  const isOpaque = kind === "failed";
  return (
    <StreamCover image={isOpaque ? undefined : image} isOpaque={isOpaque}>
      {messages[kind]}
    </StreamCover>
  );
}

interface ControlsProps {
  video: MatchLiveVideoController;
  isFull: boolean;
  onBack: () => void;
  onTurn: () => void;
}

function MatchLiveVideoControls({ video, isFull, onBack, onTurn }: ControlsProps) {
  const { player } = video.stream;
  const share = () => ShareSheet.show({}, { shareKey: "ctjco" });
  return (
    <div className={styles.controls} data-full={isFull}>
      <div className={`${styles.row} ${styles.top}`}>
        <BackArrowButton onTap={onBack} />
        <span className={styles.gap} />
        <IconButton
          label="关闭直播"
          icon="assets/images/match/common/match_live_off.png"
          size={18}
          onTap={onBack}
        />
        <button type="button" className={styles.source} onClick={() => video.switchSource(isFull)}>
          <span>换数据源</span>
        </button>
        <IconButton label="分享" icon="assets/images/common/share/share_white.png" size={20} onTap={share} />
      </div>
      <div className={styles.row}>
        <IconButton
          label={player.isMuted ? "打开声音" : "静音"}
          icon={
            player.isMuted ? "assets/images/common/live_mute.png" : "assets/images/common/live_unmute.png"
          }
          onTap={() => {
            player.isMuted = !player.isMuted;
          }}
        />
        <span className={styles.gap} />
        <IconButton
          label={isFull ? "退出全屏" : "全屏"}
          icon="assets/images/match/common/match_live_portrite.png"
          onTap={onTurn}
        />
      </div>
    </div>
  );
}

interface IconButtonProps {
  label: string;
  icon: string;
  size?: number;
  onTap: () => void;
}

const IconButton = ({ label, icon, size = 24, onTap }: IconButtonProps) => (
  <button type="button" aria-label={label} className={styles.icon} onClick={onTap}>
    <AppImage src={icon} width={size} />
  </button>
);
