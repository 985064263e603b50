import { type CSSProperties, type PointerEvent, useRef, useState } from "react";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { Container } from "../../kit/container.ts";
import type { Disposable } from "../../kit/disposable.ts";
import { useView } from "../../kit/use_controller.tsx";
import { useEmitter } from "../../kit/use_emitter.ts";
import { openLogin } from "../../pages/account_pages.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import { showFloating } from "../../ui/overlay/floating_layer.tsx";
import { VideoPlace } from "../../ui/video/video_place.tsx";
import styles from "./in_app_floating_window.module.css";
import type { LiveOverlayManager } from "./live_overlay_manager.ts";
import { LivePlayerController } from "./live_player_controller.ts";
import { openLiveRoom } from "./open_live_room.ts";
import { isLoadingPicture } from "./player_state.ts";
import { roomStateOf } from "./room_state_box.tsx";
import { StreamPlayButton } from "./stream_view.tsx";

/** Of the app's width. */
const shares = {
  portrait: { small: 1 / 4, normal: 1 / 3, large: 1 / 2 },
  landscape: { small: 2 / 5, normal: 3 / 5, large: 1 },
};
type FloatingWindowSize = keyof typeof shares.portrait;

/** It shrinks and grows in turn. */
const sizes: FloatingWindowSize[] = ["normal", "small", "normal", "large"];

const firstPlace = { isLeft: false, bottom: 300 };
/** Out of the way of what a dialog or the login asks. */
const aside = { "--bottom": "100cqh" };
/** The window stops at the edge. */
const farRight = 10_000;
/** A finger that taps trembles. */
const tremblePoints = 4;

export const showFloatingWindow = (manager: LiveOverlayManager): Disposable =>
  showFloating(<InAppFloatingWindow manager={manager} />);

/** The stream of a live room, above the pages of the app. */
function InAppFloatingWindow({ manager }: { manager: LiveOverlayManager }) {
  const { room, owner } = useView(manager);
  const { stream } = Container.find(LivePlayerController);
  const { state, isPaused } = useView(stream);
  const [step, setStep] = useState(0);
  const [hasControls, setControls] = useState(true);
  const { place, drag } = useDraggedWindow(() => {
    room?.logAction("点击小窗播放器区域切换控制层");
    setControls(!hasControls);
  });
  const isAboveQuestion = useEmitter(AppRouter.stack.changes, () => {
    const { top } = AppRouter.stack;
    return top?.kind === "dialog" || top?.name === openLogin.path;
  });
  if (!room) return null;
  const trouble = roomStateOf(room, state);
  const shape = room.isLandscape ? "landscape" : "portrait";
  const share = shares[shape][sizes[step % sizes.length]!];
  const style = { "--share": share, ...place, ...(isAboveQuestion && aside) } as CSSProperties;
  const openRoom = () => {
    room.logAction("点击小窗全屏按钮");
    void openLiveRoom({ liveId: room.roomId, expertId: room.detail.expertId });
  };
  const close = () => {
    room.logAction("点击小窗关闭按钮");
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
        {trouble?.title ?? (isLoadingPicture(state) && "加载中...")}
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

/** Follows a finger, and settles at the nearer side. */
function useDraggedWindow(onTap: () => void) {
  const [{ isLeft, bottom }, settle] = useState(firstPlace);
  const [dragged, setDragged] = useState<{ left: number; bottom: number } | null>(null);
  const start = useRef({ x: 0, y: 0, left: 0, bottom: 0 });

  const take = (event: PointerEvent<HTMLElement>) => {
    if ((event.target as Element).closest("button")) return;
    const window = event.currentTarget;
    const room = window.parentElement!;
    window.setPointerCapture(event.pointerId);
    start.current = {
      x: event.clientX,
      y: event.clientY,
      left: window.offsetLeft,
      bottom: room.clientHeight - window.offsetTop - window.offsetHeight,
    };
  };
  const move = ({ currentTarget: window, pointerId, clientX, clientY }: PointerEvent<HTMLElement>) => {
    const { x, y, left, bottom } = start.current;
    if (!window.hasPointerCapture(pointerId)) return;
    if (!dragged && Math.hypot(clientX - x, clientY - y) < tremblePoints) return;
    setDragged({ left: left + clientX - x, bottom: bottom - clientY + y });
  };
  const drop = ({ currentTarget: window, pointerId, type }: PointerEvent<HTMLElement>) => {
    if (!window.hasPointerCapture(pointerId)) return;
    if (!dragged) return type === "pointerup" ? onTap() : undefined;
    const middle = dragged.left + window.offsetWidth / 2;
    settle({ isLeft: middle < window.parentElement!.clientWidth / 2, bottom: dragged.bottom });
    setDragged(null);
  };
  const place = dragged ?? { left: isLeft ? 0 : farRight, bottom };
  return {
    place: {
      "--left": `${place.left}px`,
      "--bottom": `${place.bottom}px`,
      transition: dragged ? "none" : undefined,
    },
    drag: { onPointerDown: take, onPointerMove: move, onPointerUp: drop, onPointerCancel: drop },
  };
}
