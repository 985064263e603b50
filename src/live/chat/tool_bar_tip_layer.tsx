import { useLayoutEffect, useRef, useState } from "react";
import { useView } from "../../kit/use_controller.tsx";
import type { LivePageController } from "../room/live_page_controller.ts";
import styles from "./tool_bar_tip_layer.module.css";

/** Between the bubble and the edges of the screen, and between its arrow and its corners. */
const edge = 8;
const corner = 7;

/** The bubble above the tool bar. While it shows, the chat above makes room for it. */
export function LiveToolBarTipLayer({ live }: { live: LivePageController }) {
  const { shown, texts, buttons } = useView(live.toolBarTip);
  const layer = useRef<HTMLDivElement>(null);
  const [place, setPlace] = useState({ left: 0, arrow: 0, height: 0 });
  const text = shown && texts[shown];
  // biome-ignore lint/correctness/useExhaustiveDependencies: another text is as wide as it is
  useLayoutEffect(() => {
    const bubble = layer.current?.firstElementChild;
    const button = shown && buttons.get(shown);
    if (!(bubble instanceof HTMLElement) || !button) return;
    const { offsetLeft: start, offsetWidth: room } = layer.current!;
    const centre = button.offsetLeft + button.offsetWidth / 2 - start; // both stand in the same box
    const { offsetWidth, offsetHeight } = bubble;
    const from = Math.max(edge, Math.min(centre - offsetWidth / 2, room - offsetWidth - edge));
    const arrow = Math.max(corner, Math.min(centre - from, offsetWidth - corner));
    setPlace({ left: from, arrow, height: offsetHeight + 9 });
  }, [shown, text, buttons]);
  return (
    <div ref={layer} className={styles.layer} style={{ height: shown ? place.height : 0 }}>
      {shown && (
        <p key={shown} className={styles.bubble} style={{ left: place.left }} role="status">
          {text}
          <i className={styles.arrow} style={{ left: place.arrow }} />
        </p>
      )}
    </div>
  );
}
