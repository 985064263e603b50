import { useRef } from "react";
import { useController } from "../../kit/use_controller.tsx";
import { useSeen } from "../../ui/use_seen.ts";
import type { LivePageController } from "../room/live_page_controller.ts";
import { GiftEffects } from "./gift_effects.ts";
import styles from "./live_gift_effect.module.css";
import { LiveGiftEffectView } from "./live_gift_effect.tsx";

/** The gifts that are given in a room, one after the other. */
export function LiveGiftEffects({ live }: { live: LivePageController }) {
  const effects = useController(GiftEffects, () => new GiftEffects(live));
  const layer = useRef<HTMLDivElement>(null);
  useSeen(layer, (isSeen) => effects.setSeen(isSeen));
  const { current } = effects;
  return (
    <div ref={layer} className={styles.layer} aria-hidden="true">
      {current && (
        <LiveGiftEffectView key={current.number} effect={current} onEnd={() => effects.finish(current)} />
      )}
    </div>
  );
}
