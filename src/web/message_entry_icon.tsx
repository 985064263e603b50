/*
 * A bar button that opens the message centre, asking for a login, and shows by its icon and label
 * whether anything is unread.
 */
import { AppRouter } from "../core/navigation/app_router.ts";
import { UnreadMessages } from "../core/unread_messages.ts";
import { useEmitter } from "../kit/use_emitter.ts";
import { BarAction } from "../ui/bars/bar_action.tsx";
import { assetUrl } from "../ui/images/asset_url.ts";
import styles from "./message_entry_icon.module.css";

/** Leads to the messages, and tells whether some are unread. */
export const MessageEntryIcon = () => {
  // Reads a yes or no instead of the number: 1 and 50 unread messages look the same.
  const hasUnread = useEmitter(UnreadMessages.changes, () => UnreadMessages.count > 0);
  return (
    <BarAction
      label={hasUnread ? "消息，有未读" : "消息"}
      onTap={() => AppRouter.push("/messageCenter", { needLogin: true })}
    >
      <span className={styles.icon} data-unread={hasUnread}>
        <img src={assetUrl("assets/images/common/kefu_icon.png")} alt="" width={22} height={22} />
      </span>
    </BarAction>
  );
};
