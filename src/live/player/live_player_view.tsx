import { stopAllLivePlayback } from "../../core/live_playback.ts";
import { useRoute } from "../../kit/page_stack_view.tsx";
import { useView } from "../../kit/use_controller.tsx";
import { BackArrowButton } from "../../ui/bars/back_arrow_button.tsx";
import { useFadingControls } from "../../ui/controls/use_fading_controls.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import { useFullScreen } from "../../ui/use_full_screen.ts";
import { VideoPlace } from "../../ui/video/video_place.tsx";
import type { LiveRoom } from "../room/live_room.ts";
import styles from "./live_player_view.module.css";
import { isLoadingPicture } from "./player_state.ts";
import type { RecoveringStream } from "./recovering_stream.ts";
import { RoomStateBox, roomStateOf } from "./room_state_box.tsx";
import {
  StreamConnecting,
  StreamCover,
  StreamIconButton,
  StreamMuteButton,
  StreamPlayButton,
} from "./stream_view.tsx";

const controlsMs = 6_000;

interface LivePlayerViewProps {
  room: LiveRoom;
  stream: RecoveringStream;
  /** Whether the picture is here, and not in a small window. */
  hasPicture: boolean;
}

/** The stream on the page of its room. */
export function LivePlayerView({ room, stream, hasPicture }: LivePlayerViewProps) {
  const route = useRoute();
  const { player, state, isPaused, showsNetworkTip } = useView(stream);
  const { isFull, turn } = useFullScreen();
  // On the whole screen they stay until a tap sends them away, on the page a tap only brings them back.
  const { areShown, onTap, show } = useFadingControls(isFull ? null : controlsMs);
  const trouble = roomStateOf(room, state);
  const closeRoom = () => {
    stopAllLivePlayback(); // else it would go on in the small window
    route.close();
  };
  return (
    <div className={styles.room} data-shape={room.isLandscape ? "landscape" : "portrait"}>
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: the controls are there for the keyboard all the time */}
      {/* biome-ignore lint/a11y/noStaticElementInteractions: as above */}
      <div className={styles.player} data-full={isFull} onClick={isFull ? onTap : show}>
        {hasPicture && <VideoPlace player={player} />}
        {trouble && <RoomStateBox {...trouble} />}
        {!trouble && isLoadingPicture(state) && (
          <StreamCover>
            <StreamConnecting text="加载中..." />
          </StreamCover>
        )}
        {!trouble && isPaused && <StreamPlayButton onTap={() => stream.start(room.playUrl)} />}
        <div className={styles.controls} data-shown={areShown}>
          {isFull && (
            <div className={styles.row}>
              <BackArrowButton onTap={turn} />
              <StreamIconButton
                label="关闭直播间"
                icon="assets/images/live/live_room_off.png"
                onTap={closeRoom}
              />
            </div>
          )}
          {!trouble && (
            <div className={`${styles.row} ${styles.bottom}`}>
              <StreamMuteButton player={player} />
              {room.isLandscape && !isFull && (
                <StreamIconButton label="全屏" icon="assets/images/live/live_fullscreen.png" onTap={turn} />
              )}
            </div>
          )}
        </div>
        {showsNetworkTip && (
          <div className={styles.tip} role="status">
            当前网络环境不稳定，请检查网络设置
            <button
              type="button"
              aria-label="关闭提示"
              className={styles.close_tip}
              onClick={() => stream.dismissNetworkTip()}
            >
              <AppImage src="assets/images/common/close_white.png" width={14} />
            </button>
          </div>
        )}
      </div>
    </div>
  );
}
