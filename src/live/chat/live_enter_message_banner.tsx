import { useController } from "../../kit/use_controller.tsx";
import type { LivePageController } from "../room/live_page_controller.ts";
import { EnterMessages } from "./enter_messages.ts";
import styles from "./live_enter_message_banner.module.css";

/** Who has just come in or bought something: one text after the other slides by. */
export function LiveEnterMessageBanner({ live }: { live: LivePageController }) {
  const { current } = useController(EnterMessages, () => new EnterMessages(live));
  return (
    <div className={styles.strip}>
      {current && (
        <span key={current.number} className={styles.text} data-leaving={current.isLeaving}>
          {current.text}
        </span>
      )}
    </div>
  );
}
