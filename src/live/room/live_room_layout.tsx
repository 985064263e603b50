import type { CSSProperties, MouseEvent } from "react";
import { Container } from "../../kit/container.ts";
import { useView } from "../../kit/use_controller.tsx";
import { LiveScheduleCard } from "../appointments/live_schedule_card.tsx";
import { LiveChatView } from "../chat/live_chat_view.tsx";
import { LiveRoomToolBar } from "../chat/live_room_tool_bar.tsx";
import { LiveToolBarTipLayer } from "../chat/tool_bar_tip_layer.tsx";
import { LiveGiftEffects } from "../gifts/live_gift_effects.tsx";
import { LiveGiftNoticeView } from "../gifts/live_gift_notice.tsx";
import { RelatedLiveTab } from "../lists/related_rooms.tsx";
import { LiveLuckyBags } from "../lucky_bags/live_lucky_bag_entry.tsx";
import { LivePlayerController } from "../player/live_player_controller.ts";
import { LivePlayerView } from "../player/live_player_view.tsx";
import { StreamMuteButton } from "../player/stream_view.tsx";
import { LiveCardMatchFlag } from "./live_card_match_flag.tsx";
import type { LivePageController } from "./live_page_controller.ts";
import { LivePayWallView } from "./live_pay_wall.tsx";
import { LiveRoomHeaderView } from "./live_room_header.tsx";
import styles from "./live_room_layout.module.css";
import { NetworkUnstableTip } from "./network_unstable_tip.tsx";
import { RoomBackdrop } from "./room_backdrop.tsx";
import { useRoomScreen } from "./room_screen.ts";
import { useClearScreen } from "./use_clear_screen.ts";

interface LiveRoomLayoutProps {
  live: LivePageController;
  /** Fills the screen with the picture, or ends that. */
  onTurn: () => void;
  onPictureTap: (tap: MouseEvent) => void;
}

/**
 * Where everything stands in a live room. A picture that is wider than high stands below the head, or fills a phone that
 * lies on its side. One that is higher than wide fills the page: everything else lies over it, and can be pushed aside.
 */
export function LiveRoomLayout({ live, onTurn, onPictureTap }: LiveRoomLayoutProps) {
  const { room, match } = useView(live);
  const { isLying, areControlsShown } = useRoomScreen();
  const { shift, isHeld, finger } = useClearScreen();
  const isHigh = !room.isLandscape;
  const isFilled = !isHigh && isLying;
  return (
    <div
      className={styles.room}
      data-shape={isFilled ? "filled" : isHigh ? "high" : "wide"}
      data-lying={isLying}
      data-match={!isFilled && match.data !== null}
      data-bare={isFilled && !areControlsShown}
      data-held={isHeld}
      style={{ "--shift": isHigh ? shift : 0 } as CSSProperties}
      {...(isHigh && finger)}
    >
      <RoomBackdrop live={live} />
      <div className={styles.player}>
        <LivePlayerView room={room} onTurn={onTurn} onTap={onPictureTap} />
      </div>
      {isFilled ? (
        areControlsShown && (
          <div className={styles.side}>
            <LiveScheduleCard live={live} />
            {live.relatedRooms.length > 0 && (
              <RelatedLiveTab rooms={live.relatedRooms} onOpen={(other) => live.openRelatedRoom(other)} />
            )}
          </div>
        )
      ) : (
        <div className={styles.head}>
          <LiveRoomHeaderView live={live} />
          <div className={styles.match}>
            {match.data && <LiveCardMatchFlag live={live} match={match.data} />}
            <LiveScheduleCard live={live} />
          </div>
          {isHigh && <HighPictureNotes live={live} />}
        </div>
      )}
      {/* biome-ignore lint/a11y/useKeyWithClickEvents: the keyboard reaches what a tap here shows */}
      {/* biome-ignore lint/a11y/noStaticElementInteractions: as above */}
      <div className={styles.chat} onClick={isFilled ? onPictureTap : undefined}>
        <LiveChatView live={live} />
      </div>
      <LiveGiftNoticeView live={live} />
      {!isLying && <LiveGiftEffects live={live} />}
      <div className={styles.bar}>
        <LiveToolBarTipLayer live={live} />
        <LiveRoomToolBar live={live} />
      </div>
      <LiveLuckyBags live={live} />
      <LivePayWallView live={live} />
    </div>
  );
}

/** A picture that fills the page has no controls of its own: only a browser that keeps it silent needs one. */
function HighPictureNotes({ live }: { live: LivePageController }) {
  const { stream } = Container.find(LivePlayerController);
  const { player, showsNetworkTip } = useView(stream);
  return (
    <div className={styles.notes}>
      {showsNetworkTip && <NetworkUnstableTip stream={stream} />}
      {player.isMuted && (
        <StreamMuteButton
          player={player}
          onMuted={(isMuted) => live.logAction("点击静音切换按钮", { isMuted })}
        />
      )}
    </div>
  );
}
