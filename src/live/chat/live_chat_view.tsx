import { useView } from "../../kit/use_controller.tsx";
import { LoadedPagesView } from "../../ui/page_states/page_state_view.tsx";
import { LiveGoodsCarousel } from "../goods/live_goods_carousel.tsx";
import type { LivePageController } from "../room/live_page_controller.ts";
import { ChatPinnedArea } from "./chat_pinned_area.tsx";
import styles from "./live_chat_view.module.css";
import { LiveEnterMessageBanner } from "./live_enter_message_banner.tsx";

/** What viewers write, with what is pinned below it and the goods beside it. */
export function LiveChatView({ live }: { live: LivePageController }) {
  const { lines } = useView(live.messages);
  return (
    <div className={styles.view}>
      <LiveEnterMessageBanner live={live} />
      <div className={styles.columns}>
        <div className={styles.lines}>
          <LoadedPagesView of={lines}>
            {({ userName, message }) => (
              <p className={styles.line}>
                {userName && `${userName}：`}
                {message}
              </p>
            )}
          </LoadedPagesView>
          <ChatPinnedArea live={live} />
        </div>
        <LiveGoodsCarousel live={live} />
      </div>
    </div>
  );
}
