import { useRef, useState } from "react";
import { type Disposable, disposable, MutableDisposable } from "../../kit/disposable.ts";
import { handIn } from "../../kit/hand_in.ts";
import { useSeen } from "../../ui/use_seen.ts";
import styles from "./floating_live_badge.module.css";

/** An expert's paid live room that is on. */
export interface LiveBadge {
  expertId: string;
  roomId: number;
  /** From the phone's lower edge, in points. */
  bottom: number;
}

/** Filled by the live player: the room in a small window over the page, until the answer is disposed. */
export const showFloatingLiveBadge = handIn(
  "the floating live badge",
  (_badge: LiveBadge): Disposable => disposable(() => {}),
);

/** Clear of what plans and packs are bought with. */
const aboveBars = 120;

/** Shows the room for as long as the page around it is seen. */
export function FloatingLiveBadge({ expertId, roomId }: Pick<LiveBadge, "expertId" | "roomId">) {
  const page = useRef<HTMLSpanElement>(null);
  const [badge] = useState(() => new MutableDisposable());
  useSeen(page, (isSeen) => {
    if (isSeen) badge.hold(showFloatingLiveBadge({ expertId, roomId, bottom: aboveBars }));
    else badge.clear();
  });
  return <span ref={page} className={styles.page} />;
}
