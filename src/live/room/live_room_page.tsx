import { useEffect, useState } from "react";
import { Container } from "../../kit/container.ts";
import { useView } from "../../kit/use_controller.tsx";
import { useEmitter } from "../../kit/use_emitter.ts";
import { CommonAppBar } from "../../ui/bars/common_app_bar.tsx";
import { AppImage } from "../../ui/images/app_image.tsx";
import { LiveOverlayManager } from "../player/live_overlay_manager.ts";
import { AppAliPlayerController } from "../player/live_player_controller.ts";
import { LivePlayerView } from "../player/live_player_view.tsx";
import { LiveRoom } from "./live_room.ts";
import type { LiveRoomDetailModel } from "./live_room_api.ts";
import styles from "./live_room_page.module.css";

/** An expert's broadcast about a match. `room` is how it stood when it was opened. */
export function LiveRoomPage({ room: atFirst }: { room: LiveRoomDetailModel }) {
  const [room] = useState(() => new LiveRoom(atFirst));
  const { title, expertName, expertLogo } = useEmitter(room.changes, () => room.detail);
  const { owner } = useView(Container.find(LiveOverlayManager));
  useEffect(() => {
    const page = Container.find(LiveOverlayManager).openPage(room);
    return () => page.dispose();
  }, [room]);
  return (
    <div className={styles.page}>
      <CommonAppBar title={title || "直播间"} />
      <LivePlayerView
        room={room}
        stream={Container.find(AppAliPlayerController).stream}
        hasPicture={owner.home === "page"}
      />
      <div className={styles.host}>
        <AppImage src={expertLogo} width={40} radius={20} />
        {expertName}
      </div>
    </div>
  );
}
