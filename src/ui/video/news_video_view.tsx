import { type PointerEvent, useEffect, useId, useRef, useState } from "react";
import { useController } from "../../kit/use_controller.tsx";
import { placeInApp } from "../../platform/orientation.ts";
import { BackArrowButton } from "../bars/back_arrow_button.tsx";
import { useFadingControls } from "../controls/use_fading_controls.ts";
import { playTime } from "../format/clock_digits.ts";
import { AppImage } from "../images/app_image.tsx";
import { useFullScreen } from "../use_full_screen.ts";
import { useSeen } from "../use_seen.ts";
import styles from "./news_video_view.module.css";
import { PlayButton } from "./play_button.tsx";
import { ShortVideoSeekBar } from "./short_video_seek_bar.tsx";
import { VideoPlace } from "./video_place.tsx";
import { VideoPlayer } from "./video_player.ts";

const controlsMs = 3_000;
/** What a drag over the whole width skips. */
const dragSeconds = 10;

interface NewsVideoViewProps {
  /** A new one doesn't disturb the video that plays: give the view a key where it stands for another video. */
  address: string;
  /** Shown until it plays. */
  cover?: string;
  /** Gives the page the means to pause the video. */
  onPlayer?: (player: VideoPlayer) => void;
}

/** The video of a news item, as wide as the page. It plays by itself, as long as it is seen. */
export function NewsVideoView({ address, cover, onPlayer }: NewsVideoViewProps) {
  const player = useController(VideoPlayer, () => new VideoPlayer(address, cover), { tag: useId() });
  const { state, ratio, position, buffered, duration } = player;
  const isUpright = ratio !== null && ratio < 1;
  const { isFull, turn } = useFullScreen({ isUpright });
  const [isHeld, setHeld] = useState(false);
  const [isSeeking, setSeeking] = useState(false);
  const { areShown, onTap, show } = useFadingControls(isHeld ? null : controlsMs);
  const seek = (seconds: number) => {
    player.seek(seconds);
    setSeeking(true);
    show();
  };
  const letGo = () => {
    setHeld(false);
    setSeeking(false);
  };
  // It stays where the finger has moved it, and plays on from there.
  useEffect(() => player.setSpeed(isSeeking ? 0 : 1), [player, isSeeking]);
  const drag = useSeekingDrag(player, seek, letGo);
  const room = useRef<HTMLDivElement>(null);
  const hasBegun = useRef(false);
  useSeen(room, (isSeen) => {
    if (isSeen && !hasBegun.current) player.play();
    hasBegun.current = true;
    if (!isSeen) player.pause(); // what covers it may have a sound of its own
  });
  useEffect(() => onPlayer?.(player), [player, onPlayer]);
  return (
    <div ref={room} className={styles.room} data-full={isFull} data-tall={isUpright}>
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: the controls are there for the keyboard all the time */}
      {/* biome-ignore lint/a11y/noStaticElementInteractions: as above */}
      <div className={styles.picture} onClick={onTap} onPointerDownCapture={() => setHeld(true)} {...drag}>
        <VideoPlace player={player} />
        {state === "failed" && (
          <p className={styles.failure} role="status">
            视频加载失败
          </p>
        )}
        {isSeeking && (
          <output className={styles.place}>
            {playTime(position)} / {playTime(duration)}
          </output>
        )}
        <div className={styles.controls} data-shown={areShown || state !== "playing"}>
          <div className={styles.top}>
            <BackArrowButton onTap={isFull ? turn : undefined} />
          </div>
          <div className={styles.bottom}>
            <PlayButton state={state} onTap={() => player.toggle()} />
            <ShortVideoSeekBar
              {...{ position, buffered, duration, isFull }}
              onSeek={seek}
              onDragEnd={letGo}
            />
            <button
              type="button"
              aria-label={isFull ? "退出全屏" : "全屏"}
              className={styles.icon}
              onClick={turn}
            >
              <AppImage src="assets/images/match/common/match_live_portrite.png" width={24} />
            </button>
          </div>
        </div>
      </div>
    </div>
  );
}

/** A finger that moves sideways over the picture moves the video with it. */
function useSeekingDrag(player: VideoPlayer, seek: (seconds: number) => void, onEnd: () => void) {
  const last = useRef<number | null>(null);
  const end = () => {
    last.current = null;
    onEnd();
  };
  return {
    onPointerDown: (event: PointerEvent) => {
      if (event.isPrimary)
        last.current = (event.target as Element).closest("button") ? null : placeInApp(event).x;
    },
    onPointerMove: (event: PointerEvent) => {
      if (last.current === null || !event.isPrimary) return;
      const place = placeInApp(event).x;
      const moved = (place - last.current) / event.currentTarget.clientWidth;
      last.current = place;
      if (moved === 0) return;
      event.currentTarget.setPointerCapture(event.pointerId); // a mouse may let go elsewhere
      seek(player.position + moved * dragSeconds);
    },
    onPointerUp: end,
    onPointerCancel: end,
  };
}
