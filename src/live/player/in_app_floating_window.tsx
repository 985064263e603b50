/*
 * Draws the small window that keeps a room's stream in view above the app's pages. The room and
 * the owner come from the manager, playback state from the shared stream; only the size step, the
 * visible controls and the dragged position belong to the window. The picture is mounted while the
 * owner's home is this window, and the view on the room's page has the opposite condition for the
 * same player. Closing goes out as an event to the manager, which decides what becomes of the
 * stream.
 */
import { type CSSProperties, useRef, useState } from "react";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { Container } from "../../kit/container.ts";
import type { Disposable } from "../../kit/disposable.ts";
import { useView } from "../../kit/use_controller.tsx";
import { useEmitter } from "../../kit/use_emitter.ts";
import { openLogin } from "../../pages/account_pages.ts";
import { openLiveRoom } from "../../pages/live_pages.ts";
import { useSettlingBox } from "../../ui/controls/use_settling_box.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import { showFloating } from "../../ui/overlay/floating_layer.tsx";
import { VideoPlace } from "../../ui/video/video_place.tsx";
import { forgetChosenRoom, showRoom } from "../room/enter_live_room.ts";
import { LivePageController } from "../room/live_page_controller.ts";
import type { LiveRoom } from "../room/live_room.ts";
import styles from "./in_app_floating_window.module.css";
import type { LiveOverlayManager } from "./live_overlay_manager.ts";
import { LivePlayerController } from "./live_player_controller.ts";
import { isPictureComing, roomStateOf } from "./room_state_box.tsx";
import { StreamPlayButton } from "./stream_view.tsx";

/** Of the app's width. */
const shares = {
  portrait: { small: 1 / 4, normal: 1 / 3, large: 1 / 2 },
  landscape: { small: 2 / 5, normal: 3 / 5, large: 1 },
};
type FloatingWindowSize = keyof typeof shares.portrait;

/** It shrinks and grows in turn. */
const sizes: FloatingWindowSize[] = ["normal", "small", "normal", "large"];

const firstBottom = "300px";
/** Out of the way of what a dialog or the login asks, on a lying phone, too. */
const aside = { "--bottom": "100cqh", "--across": "min(100cqw, 60cqh)" };

/**
 * The caller owns the window: disposing the result takes it away.
 */
export const showFloatingWindow = (manager: LiveOverlayManager): Disposable =>
  showFloating(<InAppFloatingWindow manager={manager} />);

/** Only then is there a way back to a room after its end. */
const hasAwaitedBags = ({ roomId }: LiveRoom): boolean =>
  (Container.findOrNull(LivePageController, String(roomId))?.bags.awaited ?? []).length > 0;

/** The stream of a live room, above the pages of the app. */
function InAppFloatingWindow({ manager }: { manager: LiveOverlayManager }) {
  const { room, owner } = useView(manager);
  const { stream } = Container.find(LivePlayerController);
  const { state, isPaused } = useView(stream);
  const [step, setStep] = useState(0);
  const [hasControls, setControls] = useState(true);
  // A ref, so that a close handler made before the opening began still reads the present value.
  const isOpening = useRef(false);
  const { place, drag } = useSettlingBox({
    bottom: firstBottom,
    // Made before the check for a room below, hence the optional call.
    onTap: () => {
      room?.logAction("点击小窗播放器区域切换控制层");
      setControls(!hasControls);
    },
  });
  // A dialog counts by its kind, whatever its name; the login counts by its path, whatever its
  // kind.
  const isAboveQuestion = useEmitter(AppRouter.stack.changes, () => {
    const { top } = AppRouter.stack;
    return top?.kind === "dialog" || top?.name === openLogin.path;
  });
  // Hooks have to run on each render in the same order, so this exit stands below the last of
  // them.
  if (!room) return null;
  const trouble = roomStateOf(room, state);
  const shape = room.isLandscape ? "landscape" : "portrait";
  // The step only grows and the remainder picks the size: in a portrait room steps 0 to 3 give
  // 1/3, 1/4, 1/3 and 1/2, and step 4 is 1/3 again.
  const share = shares[shape][sizes[step % sizes.length]!];
  // The order of the spreads matters: the values for stepping aside come last and win over a
  // dragged position, which is itself untouched and counts again once the question is gone.
  const style = { "--share": share, ...place, ...(isAboveQuestion && aside) } as CSSProperties;
  const openRoom = async () => {
    room.logAction("点击小窗全屏按钮");
    if (room.isOver && hasAwaitedBags(room)) return showRoom(room.detail);
    isOpening.current = true;
    await openLiveRoom({ liveId: room.roomId, expertId: room.detail.expertId });
    isOpening.current = false;
  };
  // While openRoom still waits, the room chosen there is dropped as well. The event is sent in
  // both cases.
  const close = () => {
    room.logAction("点击小窗关闭按钮");
    if (isOpening.current) forgetChosenRoom();
    manager.send("windowClosed");
  };
  return (
    <section
      aria-label="直播小窗"
      className={styles.window}
      data-shape={shape}
      style={style}
      onDoubleClick={() => setStep(step + 1)}
      {...drag}
    >
      {owner.home === "floatingWindow" && <VideoPlace player={stream.player} />}
      <span className={styles.state} role="status">
        {trouble?.title ?? (isPictureComing(room, stream) && "加载中...")}
      </span>
      {!trouble && isPaused && <StreamPlayButton onTap={() => stream.start(room.playUrl)} />}
      <div className={styles.controls} data-shown={hasControls}>
        <button type="button" aria-label="关闭小窗" onClick={close}>
          <AppImage src="assets/images/common/close_white.png" width={20} />
        </button>
        <button type="button" aria-label="回到直播间" onClick={openRoom}>
          <AppImage src="assets/images/live/overay_fullscreen.png" width={18} />
        </button>
      </div>
    </section>
  );
}
