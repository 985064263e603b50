/*
 * Puts title, play button and seek bar over a video that fills the screen, and tells single taps
 * from double ones. The player holds state and position and is read through `useView`; this
 * component keeps just whether the controls show and when the last tap was. A single tap takes
 * effect at once instead of waiting for a second, so the second has to undo it.
 */
import { type MouseEvent, useRef, useState } from "react";
import { useView } from "../kit/use_controller.tsx";
import { BackArrowButton } from "../ui/bars/back_arrow_button.tsx";
import { Spinner } from "../ui/controls/spinner.tsx";
import { AppImage } from "../ui/images/app_image.tsx";
import { PlayButton } from "../ui/video/play_button.tsx";
import { ShortVideoSeekBar } from "../ui/video/short_video_seek_bar.tsx";
import type { VideoPlayer } from "../ui/video/video_player.ts";
import styles from "./short_video_landscape_controls.module.css";

/** Two taps that follow one another so soon are one double tap. */
const doubleTapMs = 300;

interface ShortVideoLandscapeControlsProps {
  player: VideoPlayer;
  title: string;
  onBack: () => void;
}

/** Lies over a video that fills the screen: a tap shows and hides the controls, two taps play and pause. */
export function ShortVideoLandscapeControls({ player, title, onBack }: ShortVideoLandscapeControlsProps) {
  const { state, isWaiting, position, duration, buffered } = useView(player);
  const [areShown, setShown] = useState(true);
  // Infinitely long ago, so that the first tap can't pass for a second one.
  const lastTap = useRef(Number.NEGATIVE_INFINITY);
  const togglePlay = () => {
    // Playing means that this call pauses, and whoever pauses gets to see the controls.
    if (state === "playing") setShown(true);
    player.toggle();
  };
  const onTap = ({ target, timeStamp }: MouseEvent) => {
    // Buttons and the seek bar act by themselves; their clicks bubble up to here and would also
    // hide the controls.
    if ((target as Element).closest("button, input")) return;
    const isSecond = timeStamp - lastTap.current < doubleTapMs;
    // A finished pair is forgotten. Of taps at 1000, 1200 and 1400 ms the second completes a pair,
    // and the third begins a new one instead of toggling again.
    lastTap.current = isSecond ? Number.NEGATIVE_INFINITY : timeStamp;
    // The second tap flips back what the first did. When it pauses, `togglePlay` comes after this
    // line, so its `setShown(true)` wins and the controls stay.
    setShown(!areShown);
    if (isSecond) togglePlay();
  };
  return (
    // biome-ignore lint/a11y/noStaticElementInteractions: the controls are there for the keyboard all the time
    // biome-ignore lint/a11y/useKeyWithClickEvents: as above
    <div className={styles.area} onClick={onTap}>
      <div className={styles.controls} data-shown={areShown}>
        <div className={styles.top}>
          <BackArrowButton onTap={onBack} />
          <p className={styles.title}>{title}</p>
        </div>
        <div className={styles.middle}>
          {state === "paused" && (
            <button type="button" aria-label="播放视频" onClick={togglePlay}>
              <AppImage src="assets/images/video/short_video_play.png" width={64} height={54} />
            </button>
          )}
          {isWaiting && <Spinner size={32} />}
          {state === "failed" && <p role="status">视频加载失败</p>}
        </div>
        <div className={styles.bottom}>
          <PlayButton state={state} onTap={togglePlay} />
          <ShortVideoSeekBar
            {...{ position, duration, buffered }}
            isFull
            onSeek={(seconds) => {
              player.seek(seconds);
              // Seeking plays on from the new position, also when the video was paused.
              player.play();
            }}
          />
        </div>
      </div>
    </div>
  );
}
