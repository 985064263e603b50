import { type PointerEvent, type RefObject, useRef, useState } from "react";
import { stopAllLivePlayback } from "../../core/live_playback.ts";
import { BackArrowButton } from "../bars/back_arrow_button.tsx";
import { useFadingControls } from "../controls/use_fading_controls.ts";
import { AppImage } from "../images/app_image.tsx";
import { useFullScreen } from "../use_full_screen.ts";
import { useSeen } from "../use_seen.ts";
import styles from "./news_video_view.module.css";

const controlsMs = 3_000;
/** What a drag over the whole width skips. */
const dragSeconds = 10;

type PlayState = "playing" | "paused" | "ended" | "failed";
type Progress = ReturnType<typeof progressOf>;
const notLoaded: Progress = { state: "paused", isTall: false, position: 0, buffered: 0, duration: 0 };

interface NewsVideoViewProps {
  address: string;
  /** Shown until it plays. */
  cover?: string;
  /** Gives the page the means to pause the video. */
  onPlayer?: (player: HTMLVideoElement | null) => void;
}

/** The video of a news item, as wide as the page. */
export function NewsVideoView({ address, cover, onPlayer }: NewsVideoViewProps) {
  const video = useRef<HTMLVideoElement>(null);
  const [progress, setProgress] = useState(notLoaded);
  const { state, isTall, position, buffered, duration } = progress;
  const { isFull, turn } = useFullScreen({ isUpright: isTall });
  const { areShown, onTap } = useFadingControls(controlsMs);
  const drag = useSeekingDrag(video);
  const room = useRef<HTMLDivElement>(null);
  useSeen(room, (isSeen) => !isSeen && video.current?.pause()); // what covers it may have a sound of its own

  const follow = () => setProgress(progressOf(video.current!));
  const seek = (seconds: number) => {
    video.current!.currentTime = seconds;
  };
  const toggle = () => {
    if (state === "playing") return video.current!.pause();
    if (state === "failed") video.current!.load(); // it plays nothing until it has forgotten the failure
    video.current!.play().catch(() => {}); // its events tell what has become of it
  };
  return (
    <div ref={room} className={styles.room} data-full={isFull} data-tall={isTall}>
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: the controls are there for the keyboard all the time */}
      {/* biome-ignore lint/a11y/noStaticElementInteractions: as above */}
      <div className={styles.picture} onClick={onTap} {...drag}>
        {/* biome-ignore lint/a11y/useMediaCaption: the server has none */}
        <video
          ref={(element) => {
            video.current = element;
            onPlayer?.(element);
          }}
          src={address}
          poster={cover}
          autoPlay
          playsInline
          onPlay={() => {
            stopAllLivePlayback(); // one sound at a time
            follow();
          }}
          onPause={follow}
          onEnded={follow}
          onError={follow}
          onTimeUpdate={follow}
          onProgress={follow}
          onLoadedMetadata={follow}
          onDurationChange={follow}
        />
        {state === "failed" && (
          <p className={styles.failure} role="status">
            视频加载失败
          </p>
        )}
        <div className={styles.controls} data-shown={areShown}>
          <div className={styles.top}>
            <BackArrowButton onTap={isFull ? turn : undefined} />
          </div>
          <div className={styles.bottom}>
            <button type="button" aria-label={labels[state]} className={styles.icon} onClick={toggle}>
              <AppImage src={icons[state]} width={24} />
            </button>
            <input
              type="range"
              aria-label="播放进度"
              className={styles.slider}
              style={{ backgroundSize: `${duration > 0 ? (buffered / duration) * 100 : 0}% 100%` }}
              max={duration}
              value={position}
              onChange={({ target }) => seek(Number(target.value))}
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

const labels = { playing: "暂停", paused: "播放", ended: "重播", failed: "重试" };
const icons = {
  playing: "assets/images/common/video_pause.png",
  paused: "assets/images/common/video_play.png",
  ended: "assets/images/common/video_replay.png",
  failed: "assets/images/common/video_replay.png",
};

/** In whole seconds. */
function progressOf(video: HTMLVideoElement) {
  const { buffered, duration, currentTime, videoWidth, videoHeight } = video;
  return {
    state: stateOf(video),
    isTall: videoHeight > videoWidth,
    position: Math.floor(currentTime),
    buffered: buffered.length > 0 ? Math.floor(buffered.end(buffered.length - 1)) : 0,
    duration: Number.isFinite(duration) ? Math.floor(duration) : 0,
  };
}

function stateOf({ error, ended, paused }: HTMLVideoElement): PlayState {
  if (error) return "failed";
  if (ended) return "ended";
  return paused ? "paused" : "playing";
}

/** A finger that moves sideways over the picture moves the video with it. */
function useSeekingDrag(video: RefObject<HTMLVideoElement | null>) {
  const last = useRef<number | null>(null);
  return {
    onPointerDown: ({ target, clientX }: PointerEvent) => {
      last.current = (target as Element).closest("button, input") ? null : clientX;
    },
    onPointerMove: ({ currentTarget, clientX }: PointerEvent) => {
      if (last.current === null || !video.current) return;
      const moved = (clientX - last.current) / currentTarget.clientWidth;
      last.current = clientX;
      const { currentTime, duration } = video.current;
      video.current.currentTime = Math.min(Math.max(currentTime + moved * dragSeconds, 0), duration || 0);
    },
    onPointerUp: () => {
      last.current = null;
    },
    onPointerCancel: () => {
      last.current = null;
    },
  };
}
