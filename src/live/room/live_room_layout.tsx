import type { MouseEvent } from "react";
import { useView } from "../../kit/use_controller.tsx";
import { LiveChatView } from "../chat/live_chat_view.tsx";
import { LiveRoomToolBar } from "../chat/live_room_tool_bar.tsx";
import { LiveToolBarTipLayer } from "../chat/tool_bar_tips.tsx";
import { LiveGiftEffects } from "../gifts/live_gift_effects.tsx";
import { LiveGiftNoticeView } from "../gifts/live_gift_notice.tsx";
import { LiveLuckyBagEntry } from "../lucky_bags/live_lucky_bag_entry.tsx";
import { LivePlayerView } from "../player/live_player_view.tsx";
import type { LivePageController } from "./live_page_controller.ts";
import { LiveRoomHeaderView } from "./live_room_header.tsx";
import styles from "./live_room_layout.module.css";
import { useRoomScreen } from "./room_screen.ts";

interface LiveRoomLayoutProps {
  live: LivePageController;
  /** Fills the screen with the picture, or ends that. */
  onTurn: () => void;
  onPictureTap: (tap: MouseEvent) => void;
}

/**
 * Where everything stands in a live room. A picture that is wider than high stands below the head, or fills a phone that
 * lies on its side. One that is higher than wide fills the page, and everything else lies over it.
 */
export function LiveRoomLayout({ live, onTurn, onPictureTap }: LiveRoomLayoutProps) {
  const { room, match } = useView(live);
  const { isLying, areControlsShown } = useRoomScreen();
  const isWide = room.isLandscape;
  const isFilled = isWide && isLying;
  const isAroundShown = !isFilled || areControlsShown;
  return (
    <div
      className={styles.room}
      data-shape={isFilled ? "filled" : isWide ? "wide" : "high"}
      data-match={!!match.data}
    >
      <div className={styles.player}>
        <LivePlayerView room={room} onTurn={onTurn} onTap={onPictureTap} />
      </div>
      {!isFilled && (
        <div className={styles.head}>
          <LiveRoomHeaderView live={live} />
        </div>
      )}
      {isAroundShown && (
        <div className={styles.chat}>
          <LiveChatView live={live} />
        </div>
      )}
      <LiveGiftNoticeView live={live} />
      {!isLying && <LiveGiftEffects live={live} />}
      {isAroundShown && (
        <div className={styles.bar}>
          <LiveToolBarTipLayer live={live} />
          <LiveRoomToolBar live={live} />
        </div>
      )}
      <LiveLuckyBagEntry live={live} />
    </div>
  );
}
