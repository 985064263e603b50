/*
 * Lists the messages that mention the user, or only the last one when folded. The lines come from
 * the message store, while being open is this component's own state. An "atUser" event unfolds the
 * box and scrolls to the newest line, even if the user had folded it.
 */
import { useEffect, useState } from "react";
import { useView } from "../../kit/use_controller.tsx";
import { AppImage } from "../../ui/images/app_image.tsx";
import { ScrollController } from "../../ui/lists/scroll_controller.ts";
import { UpwardList } from "../../ui/refresh_list/upward_list.tsx";
import type { RoomMessage } from "../room/room_message.ts";
import type { LiveRoomMessageStore } from "../room/room_message_store.ts";
import { WriterName } from "./chat_line.tsx";
import styles from "./mention_box.module.css";

/** What was said to this user: all of it, or only the newest. It opens by itself for something new. */
export function MentionBox({ messages }: { messages: LiveRoomMessageStore }) {
  const { mentions } = useView(messages);
  const [isOpen, setOpen] = useState(true);
  // The initializer runs once, so the list and the listener below share one controller across
  // drawings.
  const [scroll] = useState(() => new ScrollController());
  useEffect(() => {
    const listening = messages.events.on(({ kind }) => {
      if (kind !== "atUser") return;
      setOpen(true);
      scroll.toNewest();
    });
    // Without this, a store that has been replaced would go on opening the box.
    return () => listening.dispose();
  }, [messages, scroll]);
  // The newest stands last. The way out for an empty list comes after the hooks, which React needs
  // in the same order at each drawing.
  const newest = mentions.at(-1);
  if (!newest) return null;
  return (
    <section className={styles.box} data-open={isOpen} aria-label="@我">
      {isOpen ? (
        <UpwardList scroll={scroll}>
          {mentions.map((line, place) => (
            <MentionLine key={line.id || -place} line={line} />
          ))}
        </UpwardList>
      ) : (
        <MentionLine line={newest} />
      )}
      <button
        type="button"
        className={styles.toggle}
        aria-label={isOpen ? "收起" : "展开"}
        aria-expanded={isOpen}
        onClick={() => setOpen(!isOpen)}
      >
        <AppImage src="assets/images/common/arrow/arrow_down_white.png" width={12} />
      </button>
    </section>
  );
}

const MentionLine = ({ line: { userName, userType, message } }: { line: RoomMessage }) => (
  <p className={styles.line}>
    <WriterName name={userName} type={userType} />
    <span className={styles.at}>@我 </span>
    {message}
  </p>
);
