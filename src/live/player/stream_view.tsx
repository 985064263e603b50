import type { ReactNode } from "react";
import { useBusy } from "../../kit/use_busy.ts";
import type { StreamPicture } from "../../platform/stream_player.ts";
import { Spinner } from "../../ui/controls/spinner.tsx";
import { AppImage } from "../../ui/images/app_image.tsx";
import styles from "./stream_view.module.css";

interface StreamCoverProps {
  /** Shown behind, as long as the stream has no picture of its own. */
  image?: string;
  /** Hides the picture. */
  isOpaque?: boolean;
  children: ReactNode;
}

/** Lies over the picture and says what the matter is. */
export const StreamCover = ({ image, isOpaque = false, children }: StreamCoverProps) => (
  <div className={styles.cover} data-opaque={isOpaque} role="status">
    {image && <AppImage className={styles.image} src={image} width="100%" height="100%" />}
    <div className={styles.message}>{children}</div>
  </div>
);

export const StreamConnecting = ({ text }: { text: string }) => (
  <>
    <Spinner size={32} />
    {text}
  </>
);

/** Over a picture that was paused. */
export const StreamPlayButton = ({ onTap }: { onTap: () => void }) => (
  <button type="button" aria-label="播放" className={styles.play} onClick={onTap}>
    <AppImage src="assets/images/common/video_play.png" width={32} />
  </button>
);

export const StreamTrouble = ({ text }: { text: string }) => (
  <>
    <AppImage src="assets/images/common/living_error.png" width={48} />
    {text}
  </>
);

interface StreamIconButtonProps {
  label: string;
  icon: string;
  size?: number;
  onTap: () => void;
}

/** One of the controls over the picture. */
export const StreamIconButton = ({ label, icon, size = 24, onTap }: StreamIconButtonProps) => (
  <button type="button" aria-label={label} className={styles.icon} onClick={onTap}>
    <AppImage src={icon} width={size} />
  </button>
);

interface StreamMuteButtonProps {
  player: StreamPicture;
  /** Told what the user has chosen. */
  onMuted: (isMuted: boolean) => void;
}

export function StreamMuteButton({ player, onMuted }: StreamMuteButtonProps) {
  const [, run] = useBusy();
  const { isMuted } = player;
  const toggle = async () => {
    player.isMuted = !isMuted;
    onMuted(!isMuted);
  };
  return (
    <StreamIconButton
      label={isMuted ? "打开声音" : "静音"}
      icon={isMuted ? "assets/images/common/live_mute.png" : "assets/images/common/live_unmute.png"}
      onTap={() => run(toggle)}
    />
  );
}
