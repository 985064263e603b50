/*
 * Draws one video of the feed in layers: picture, cover, controls, side bar and the signs of
 * loading or failure. What shows follows from the `ShortVideoCellController`, which holds the
 * player and notifies the cell of changes; taps, presses and seeking go back to it as calls. The
 * side bar goes past it, straight to the functions that open pages or follow. Until the first play
 * there is no player, so the layers that need one are left out or get neutral values.
 */
import { memo, useEffect, useId, useRef } from "react";
import { useController, useView } from "../kit/use_controller.tsx";
import { Spinner } from "../ui/controls/spinner.tsx";
import { OptionalImage } from "../ui/images/optional_image.tsx";
import { useSeen } from "../ui/use_seen.ts";
import { ShortVideoSeekBar } from "../ui/video/short_video_seek_bar.tsx";
import { VideoPlace } from "../ui/video/video_place.tsx";
import type { VideoPlayer } from "../ui/video/video_player.ts";
import { followPublisher, openCart, openPublisher } from "./short_video_actions.ts";
import styles from "./short_video_cell.module.css";
import { ShortVideoCellController } from "./short_video_cell_controller.ts";
import type { FeedEntry } from "./short_video_feed.ts";
import { ShortVideoLoadFailedView } from "./short_video_load_failed_view.tsx";
import {
  ShortVideoOverlay,
  ShortVideoProgress,
  ShortVideoSideBar,
  ShortVideoSpeedBadge,
} from "./short_video_overlay.tsx";

/** One video of the feed, as large as the page. */
export const ShortVideoCell = memo(({ entry: { video } }: { entry: FeedEntry }) => {
  // The feed can hold one video at several places. `useId` gives each mounted cell a tag of its
  // own, even where the addresses are equal.
  const cell = useController(ShortVideoCellController, () => new ShortVideoCellController(video.url), {
    tag: useId(),
  });
  // The controller is created with the first address; a newer one, learnt when the video's details
  // are fetched, reaches it and its player here.
  useEffect(() => cell.setAddress(video.url), [cell, video.url]);
  // `cell.returns` is the key of `VideoPlace` below: it grows after the whole screen closes, so
  // React mounts the place anew for the same player.
  const { player } = cell;
  const place = useRef<HTMLDivElement>(null);
  useSeen(place, (isSeen) => cell.setSeen(isSeen));
  const state = player?.state ?? "paused";
  // The player's own ratio wins once it is known: 16:9 gives about 1.78 and counts as landscape, a
  // square with exactly 1 doesn't. Until then the model decides.
  const isLandscape = player?.ratio ? player.ratio > 1 : video.isLandscape;
  return (
    <div ref={place} className={styles.cell} data-landscape={isLandscape}>
      {player && (
        <div className={styles.picture}>
          <VideoPlace key={cell.returns} player={player} />
        </div>
      )}
      {cell.showsCover && (
        <div className={styles.cover}>
          <OptionalImage src={video.coverUrl}>{!player?.isWaiting && <Loading size={88} />}</OptionalImage>
        </div>
      )}
      <ShortVideoOverlay
        video={video}
        isPlaying={state === "playing"}
        showsPlayImage={state === "paused" || state === "ended"}
        isLandscape={isLandscape}
        onTap={() => cell.togglePlay()}
        onPress={(isPressed) => cell.setDoubleSpeed(isPressed)}
        onFullScreen={() => void cell.openPreview(video.title)}
      >
        {player ? <CellSeekBar cell={cell} player={player} /> : <ShortVideoSeekBar {...nothingYet} />}
      </ShortVideoOverlay>
      {state === "failed" && <ShortVideoLoadFailedView onRetry={() => cell.togglePlay()} />}
      <ShortVideoSideBar
        video={video}
        onAvatar={() => openPublisher(video)}
        onFollow={() => void followPublisher(video)}
        onCart={() => void openCart(video)}
      />
      {player && cell.isSeeking && <ShortVideoProgress player={player} />}
      {cell.isDoubleSpeed && <ShortVideoSpeedBadge />}
      {player?.isWaiting && <Loading />}
    </div>
  );
});

/** In the middle, where the play image may lie over it. */
const Loading = ({ size = 32 }) => (
  <div className={styles.waiting} role="status" aria-label="加载中">
    <Spinner size={size} />
  </div>
);

const nothingYet = { position: 0, duration: 0, buffered: 0, onSeek: () => {} };

/**
 * A component of its own, so that progress redraws the seek bar and not the whole cell, whose
 * controller passes on just the player's state.
 */
function CellSeekBar({ cell, player }: { cell: ShortVideoCellController; player: VideoPlayer }) {
  const { position, duration, buffered } = useView(player, "progress");
  return (
    <ShortVideoSeekBar
      {...{ position, duration, buffered }}
      onSeek={(seconds) => cell.seekTo(seconds)}
      onDragEnd={() => cell.endSeek()}
    />
  );
}
