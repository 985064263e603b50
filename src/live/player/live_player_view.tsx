import type { MouseEvent } from "react";
import { Container } from "../../kit/container.ts";
import { useView } from "../../kit/use_controller.tsx";
import { BackArrowButton } from "../../ui/bars/back_arrow_button.tsx";
import { VideoPlace } from "../../ui/video/video_place.tsx";
import type { LiveRoom } from "../room/live_room.ts";
import { NetworkUnstableTip } from "../room/network_unstable_tip.tsx";
import { useRoomScreen } from "../room/room_screen.ts";
import { useCloseRoom } from "../room/use_close_room.ts";
import { LiveOverlayManager } from "./live_overlay_manager.ts";
import { LivePlayerController } from "./live_player_controller.ts";
import styles from "./live_player_view.module.css";
import { isLoadingPicture } from "./player_state.ts";
import { RoomStateBox, roomStateOf } from "./room_state_box.tsx";
import {
  StreamConnecting,
  StreamCover,
  StreamIconButton,
  StreamMuteButton,
  StreamPlayButton,
} from "./stream_view.tsx";

interface LivePlayerViewProps {
  room: LiveRoom;
  /** Fills the screen with the picture, or ends that. */
  onTurn: () => void;
  onTap: (tap: MouseEvent) => void;
}

/** The stream on the page of its room, where it takes the room that it gets. */
export function LivePlayerView({ room, onTurn, onTap }: LivePlayerViewProps) {
  const { owner } = useView(Container.find(LiveOverlayManager));
  const { stream } = Container.find(LivePlayerController);
  const { player, state, isPaused, showsNetworkTip } = useView(stream);
  const { isLying, areControlsShown } = useRoomScreen();
  const trouble = roomStateOf(room, state);
  const mayFill = room.isLandscape;
  const isFilled = mayFill && isLying;
  const closeRoom = useCloseRoom();
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: the controls are there for the keyboard all the time
    // biome-ignore lint/a11y/noStaticElementInteractions: as above
    <div className={styles.player} data-shape={mayFill ? "landscape" : "portrait"} onClick={onTap}>
      {owner.home === "page" && <VideoPlace player={player} />}
      {trouble && <RoomStateBox {...trouble} />}
      {!trouble && isLoadingPicture(state) && (
        <StreamCover>
          <StreamConnecting text="加载中..." />
        </StreamCover>
      )}
      {!trouble && isPaused && <StreamPlayButton onTap={() => stream.start(room.playUrl)} />}
      <div className={styles.controls} data-shown={areControlsShown}>
        {isFilled && (
          <div className={styles.row}>
            <BackArrowButton />
            <StreamIconButton
              label="关闭直播间"
              icon="assets/images/live/live_room_off.png"
              onTap={closeRoom}
            />
          </div>
        )}
        {!trouble && mayFill && !isLying && (
          <div className={`${styles.row} ${styles.bottom}`}>
            <StreamMuteButton player={player} />
            <StreamIconButton label="全屏" icon="assets/images/live/live_fullscreen.png" onTap={onTurn} />
          </div>
        )}
      </div>
      {mayFill && showsNetworkTip && (
        <div className={styles.tip}>
          <NetworkUnstableTip stream={stream} />
        </div>
      )}
    </div>
  );
}
