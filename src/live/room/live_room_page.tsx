import { useEffect, useState } from "react";
import { Container } from "../../kit/container.ts";
import { useView } from "../../kit/use_controller.tsx";
import { useEmitter } from "../../kit/use_emitter.ts";
import { CommonAppBar } from "../../ui/bars/common_app_bar.tsx";
import { AppImage } from "../../ui/images/app_image.tsx";
import { KeptCurrent } from "../../ui/kept_current.ts";
import { useKeptCurrent } from "../../ui/use_kept_current.ts";
import { LiveOverlayManager } from "../player/live_overlay_manager.ts";
import { LivePlayerController } from "../player/live_player_controller.ts";
import { LivePlayerView } from "../player/live_player_view.tsx";
import { LiveRoom } from "./live_room.ts";
import type { LiveRoomDetailModel } from "./live_room_api.ts";
import styles from "./live_room_page.module.css";

/** An expert's broadcast about a match. `room` is how it stood when it was opened. */
export function LiveRoomPage({ room: atFirst }: { room: LiveRoomDetailModel }) {
  const [room] = useState(() => new LiveRoom(atFirst));
  const [current] = useState(() => new KeptCurrent(() => room.reload()));
  const page = useKeptCurrent(current);
  const { title, expertName, expertLogo } = useEmitter(room.changes, () => room.detail);
  const { owner } = useView(Container.find(LiveOverlayManager));
  useEffect(() => {
    const opening = Container.find(LiveOverlayManager).openPage(room);
    return () => opening.dispose();
  }, [room]);
  return (
    <div ref={page} className={styles.page}>
      <CommonAppBar title={title || "直播间"} />
      <LivePlayerView
        room={room}
        stream={Container.find(LivePlayerController).stream}
        hasPicture={owner.home === "page"}
      />
      <div className={styles.host}>
        <AppImage src={expertLogo} width={40} radius={20} />
        {expertName}
      </div>
    </div>
  );
}
