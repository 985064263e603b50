import { useEffect, useEffectEvent, useLayoutEffect, useMemo, useRef } from "react";
import { Container } from "../../kit/container.ts";
import { pause } from "../../kit/pause.ts";
import { useController } from "../../kit/use_controller.tsx";
import { useFadingControls } from "../../ui/controls/use_fading_controls.ts";
import { useFullScreen } from "../../ui/use_full_screen.ts";
import { useLandscape } from "../../ui/use_landscape.ts";
import { useLightStatusBar } from "../../ui/use_light_status_bar.ts";
import { useSeen } from "../../ui/use_seen.ts";
import { useBagResults } from "../lucky_bags/live_lucky_bag_entry.tsx";
import { LiveOverlayManager } from "../player/live_overlay_manager.ts";
import { LiveEndedPage } from "./live_ended_page.tsx";
import { LivePageController, type RoomArguments } from "./live_page_controller.ts";
import type { LiveRoomDetailModel } from "./live_room_api.ts";
import { LiveRoomLayout } from "./live_room_layout.tsx";
import styles from "./live_room_page.module.css";
import { type RoomScreen, RoomScreenContext } from "./room_screen.ts";

const controlsMs = 6_000;
const turnMs = 200;

export interface LiveRoomPageProps extends RoomArguments {
  /** How it stood when it was opened. */
  room: LiveRoomDetailModel;
}

/** An expert's broadcast about a match. */
export function LiveRoomPage({ room: atFirst, fromMatch }: LiveRoomPageProps) {
  const live = useController(LivePageController, () => new LivePageController(atFirst, { fromMatch }), {
    tag: String(atFirst.liveId),
    isShared: true, // with the small window, from which one comes back to it
  });
  const { room } = live;
  // A room whose stream was in the small window is still there, and learns what its page was opened with.
  useLayoutEffect(() => live.enter(atFirst, { fromMatch }), [live, atFirst, fromMatch]);
  useEffect(() => {
    const opening = Container.find(LiveOverlayManager).openPage(room);
    return () => opening.dispose();
  }, [room]);

  const page = useRef<HTMLDivElement>(null);
  useSeen(page, (isSeen) => live.setSeen(isSeen));
  useLightStatusBar(page);

  const isLying = useLandscape();
  const { isFull, turn } = useFullScreen();
  const standUp = useEffectEvent(() => isFull && turn());
  useEffect(() => {
    if (!room.shouldPlayStream) standUp();
  }, [room.shouldPlayStream]);
  // On the whole screen they stay until a tap sends them away, on the page a tap only brings them back.
  const { areControlsShown, onTap } = usePictureControls(isLying);
  const screen = useMemo<RoomScreen>(
    () => ({
      isLying,
      areControlsShown,
      turnUpright: async () => {
        if (!isFull) return;
        live.logAction("切换至竖屏输入模式");
        turn();
        await pause(turnMs);
      },
    }),
    [live, isLying, areControlsShown, isFull, turn],
  );
  useBagResults(live, screen.turnUpright);
  return (
    <div ref={page} className={styles.page}>
      <RoomScreenContext value={screen}>
        {/* Until the host stays away: if he is back at once, the viewer goes on where he was, also in what he writes. */}
        {room.phase !== "ended" && <LiveRoomLayout live={live} onTurn={turn} onPictureTap={onTap} />}
        {room.isOver && <LiveEndedPage live={live} />}
      </RoomScreenContext>
    </div>
  );
}

function usePictureControls(isLying: boolean) {
  const { areShown, onTap, show } = useFadingControls(isLying ? null : controlsMs);
  const bringBack = useEffectEvent(show);
  useEffect(() => {
    if (!isLying) bringBack(); // also those that were sent away on the whole screen
  }, [isLying]);
  return { areControlsShown: areShown, onTap: isLying ? onTap : show };
}
