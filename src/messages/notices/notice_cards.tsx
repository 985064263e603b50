/*
 * Draws the overlay's state as one floating card: a single notice in full, or a summary with the
 * number of unread messages. A tap opens the newest notice, while a push upwards or the hidden
 * button dismisses the card. Touch and mouse take separate paths, because a mouse press can end as
 * a click on the button beneath it.
 */
import { type MouseEvent, type PointerEvent, useRef } from "react";
import { PageTrailService } from "../../core/navigation/page_trail.ts";
import { PageType } from "../../core/navigation/page_type.ts";
import { Session } from "../../core/session.ts";
import { UnreadMessages } from "../../core/unread_messages.ts";
import { useView } from "../../kit/use_controller.tsx";
import { useEmitter } from "../../kit/use_emitter.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import { UserAvatarImage } from "../../ui/images/logo_images.tsx";
import { useDragAway } from "../../ui/overlay/use_drag_shut.ts";
import type { InAppNoticeOverlay } from "./in_app_notice_overlay.tsx";
import styles from "./notice_cards.module.css";
import type { InAppNoticeEntry, NoticeState } from "./notice_state.ts";

/** A mouse that clicks trembles. */
const slop = 8;

const defaultIcon = "assets/images/chat/chat_system.png";

/** One notice, or a card that stands for several. It keeps what it shows while it slides away. */
export function NoticeCards({ overlay }: { overlay: InAppNoticeOverlay }) {
  const { state } = useView(overlay);
  const lastShown = useRef(state);
  // Closing empties the queue at once, while the card needs a moment to slide out. Without this
  // copy it would vanish or go blank on its way.
  if (state.mode !== "none") lastShown.current = state;
  const card = useRef<HTMLElement>(null);
  useDragAway(card, "up", overlay.dismiss);
  const mousePush = useMousePush(overlay.dismiss);
  const shown = lastShown.current;
  const newest = shown.queue.at(-1);
  // Stands below the hooks, which React needs to run in the same order on each render.
  if (!newest) return null;
  const open = () => {
    PageTrailService.recordPage(PageType.message);
    overlay.openNewest();
  };
  return (
    <section
      ref={card}
      className={styles.card}
      data-leaving={state.mode === "none"}
      aria-label="新消息"
      aria-live="polite"
      {...mousePush}
    >
      <button type="button" className={styles.body} onClick={open}>
        {shown.mode === "collection" ? (
          <NoticeOverlayCard {...shown} newest={newest} />
        ) : (
          <InAppNoticeItem notice={newest} />
        )}
      </button>
      <button type="button" className={styles.unseen} onClick={overlay.dismiss}>
        关闭
      </button>
    </section>
  );
}

/** A mouse pushes the card up and away, too, and the end of a push is no click. */
function useMousePush(onAway: () => void) {
  const start = useRef<{ x: number; y: number } | null>(null);
  return {
    onPointerDown: ({ pointerType, pointerId, target, clientX: x, clientY: y }: PointerEvent) => {
      // Null for a finger or a pen, so the two handlers below leave those alone.
      start.current = pointerType === "mouse" ? { x, y } : null;
      if (start.current) (target as Element).setPointerCapture(pointerId); // the push may end above the card
    },
    // In Safari no click comes to the card when the push ends above it.
    onPointerUp: ({ clientY }: PointerEvent) => {
      // Only upward movement counts: from 100 to 92 is 8 and dismisses, from 100 to 93 or
      // downwards doesn't.
      if (start.current && start.current.y - clientY >= slop) onAway();
    },
    // Runs in the capture phase, before the click reaches the button, so stopping it here keeps
    // `open` from being called.
    onClickCapture: (event: MouseEvent) => {
      // A click made with the keyboard has a detail of 0. It must pass, since `start` may still
      // hold an old press from elsewhere.
      const isKey = event.detail === 0;
      if (!start.current || isKey) return;
      const { x, y } = start.current;
      // Any direction counts here: 6 across and 6 down make about 8.5 and no click, 5 and 5 make
      // about 7.1 and still one.
      if (Math.hypot(event.clientX - x, event.clientY - y) >= slop) event.stopPropagation();
    },
  };
}

function InAppNoticeItem({ notice }: { notice: InAppNoticeEntry }) {
  // Defaults replace only what is undefined. An empty or blank `image` is therefore caught by the
  // trim below, but an empty `icon` would be used as it is.
  const { title, content, image = "", icon = defaultIcon, mentionsMe } = notice;
  return (
    <>
      {image.trim() ? <UserAvatarImage src={image} diameter={40} /> : <AppImage src={icon} width={40} />}
      <span className={styles.texts}>
        <span className={styles.title}>{title}</span>
        <span className={styles.line}>
          {mentionsMe && <Mention />}
          {content}
        </span>
      </span>
      <span className={styles.action}>{notice.action ?? "查看"}</span>
    </>
  );
}

/** Stands for several notices, and says what the newest of them does. */
function NoticeOverlayCard({ queue, newest }: NoticeState & { newest: InAppNoticeEntry }) {
  const total = useEmitter(UnreadMessages.changes, () => UnreadMessages.count);
  // Signed in, this is the count of all unread messages and can differ from the number of queued
  // notices. At 0 the count line is left out; at 120 the sentence says 120 and the pill 99+.
  const unread = Session.isSignedIn ? total : queue.length;
  // A chat shows what was said, anything else its title, or its content when the title is empty.
  // If nothing is left, a general sentence takes its place.
  const text = newest.isChat ? newest.content : newest.title || newest.content;
  return (
    <>
      <AppImage src="assets/images/chat/chat_muti.png" width={40} />
      <span className={styles.texts}>
        {unread > 0 && (
          <span className={styles.count}>
            <span className={styles.line}>您有{unread}条未读消息</span>
            <span className={styles.pill}>{unread > 99 ? "99+" : unread}</span>
          </span>
        )}
        <span className={styles.newest}>
          {newest.mentionsMe && <Mention />}
          {text || "您有新的消息"}
        </span>
      </span>
      <span className={styles.action}>查看</span>
    </>
  );
}

const Mention = () => <span className={styles.mention}>[有人@我]</span>;
