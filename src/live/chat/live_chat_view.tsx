/*
 * Lays out the chat column: arrivals and other rooms on top, then lines and pinned things, with
 * the goods beside them. Screen position and payment decide which parts are there. The list
 * scrolls to its newest line when the draft reports a message or the user taps the unseen count.
 */
import { useEffect, useState } from "react";
import { useView } from "../../kit/use_controller.tsx";
import { ScrollController } from "../../ui/lists/scroll_controller.ts";
import { LoadedPagesView } from "../../ui/page_states/loaded_pages_view.tsx";
import { LiveGoodsCarousel } from "../goods/live_goods_carousel.tsx";
import type { LivePageController } from "../room/live_page_controller.ts";
import { usePaidRoomLocked } from "../room/paid_access.ts";
import { useRoomScreen } from "../room/room_screen.ts";
import { RoomChatLine } from "./chat_line.tsx";
import { ChatPinnedArea } from "./chat_pinned_area.tsx";
import styles from "./live_chat_view.module.css";
import { LiveEnterMessageBanner } from "./live_enter_message_banner.tsx";
import { LiveRoomItemStrip } from "./live_room_item_strip.tsx";

/** So many lines fade out at their upper end. */
const manyLines = 8;

/** What viewers write, with what is pinned below it and the goods beside it. */
export function LiveChatView({ live }: { live: LivePageController }) {
  const { isLandscape } = useView(live.room);
  const { isLying } = useRoomScreen();
  // While locked, the goods are left out. In a landscape room the lines stay, marked as locked; in
  // any other room lines and pinned area are gone as well.
  const isLocked = usePaidRoomLocked(live);
  return (
    <div className={styles.view} data-lying={isLying}>
      <div className={styles.news}>
        <LiveEnterMessageBanner live={live} />
        {!(isLandscape && isLying) && <LiveRoomItemStrip live={live} />}
      </div>
      <div className={styles.columns}>
        <div className={styles.lines}>
          {(isLandscape || !isLocked) && (
            <>
              <ChatLines live={live} isLocked={isLocked} />
              <ChatPinnedArea live={live} />
            </>
          )}
        </div>
        {!isLocked && <LiveGoodsCarousel live={live} />}
      </div>
    </div>
  );
}

/** Who hasn't paid sees that there is a chat, and can't read it. */
function ChatLines({ live, isLocked }: { live: LivePageController; isLocked: boolean }) {
  // `lines` holds both the rows and the count of unseen ones, so the button for new messages needs
  // no state here.
  const { lines } = useView(live.messages);
  // Made in the initializer, so the list and the listener below share one controller for as long
  // as the view is mounted.
  const [scroll] = useState(() => new ScrollController());
  // `sent` fires at the start of sending, before login or the server has answered, so the list
  // moves even for a message that is turned down later. The listener must go with the view, or it
  // would go on moving a list that is no longer there.
  useEffect(() => {
    const listening = live.draft.sent.on(() => scroll.toNewest());
    return () => listening.dispose();
  }, [live, scroll]);
  return (
    <div className={styles.list} data-locked={isLocked} data-fades={lines.rows.length >= manyLines}>
      <LoadedPagesView of={lines} scroll={scroll} loadingView={<div />} emptyView={<div />}>
        {(line) => <RoomChatLine line={line} />}
      </LoadedPagesView>
      {lines.unseen > 0 && (
        <button type="button" className={styles.unseen} onClick={() => scroll.toNewest()}>
          {lines.unseen}条新消息
        </button>
      )}
    </div>
  );
}
