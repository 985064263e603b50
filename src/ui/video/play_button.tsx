/*
 * Looks up label and icon by the state of the video and hands the tap to `onTap`, which decides
 * what happens.
 */
import { useBusy } from "../../kit/use_busy.ts";
import { AppImage } from "../images/app_image.tsx";
import styles from "./play_button.module.css";
import type { VideoState } from "./video_player.ts";

/**
 * Each names what a tap will do, not the state; ended and failed share an icon and differ only
 * here.
 */
const labels = { playing: "暂停", paused: "播放", ended: "重播", failed: "重试" };
const icons = {
  playing: "assets/images/common/video_pause.png",
  paused: "assets/images/common/video_play.png",
  ended: "assets/images/common/video_replay.png",
  failed: "assets/images/common/video_replay.png",
};

/** Plays and pauses a video, and says which of it. */
export function PlayButton({ state, onTap }: { state: VideoState; onTap: () => void }) {
  const [, run] = useBusy();
  return (
    <button
      type="button"
      aria-label={labels[state]}
      className={styles.button}
      onClick={() => run(async () => onTap())}
    >
      <AppImage src={icons[state]} width={24} />
    </button>
  );
}
