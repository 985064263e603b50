/*
 * Plays a room's gift effects one at a time in a layer hidden from assistive technology.
 * GiftEffects holds the current effect and is told whether the layer is seen. When an animation
 * ends, onEnd hands that effect back to finish. An effect without a playable animation shows the
 * gift's logo, which reports no end itself.
 */
import { useEffect, useEffectEvent, useRef, useState } from "react";
import type { Disposable } from "../../kit/disposable.ts";
import { useController } from "../../kit/use_controller.tsx";
import { wakeSoundsByTaps } from "../../platform/sounds.ts";
import { playVectorAnimation } from "../../platform/vector_animation.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import { useSeen } from "../../ui/use_seen.ts";
import type { LivePageController } from "../room/live_page_controller.ts";
import { type GiftEffect, GiftEffects } from "./gift_effects.ts";
import styles from "./live_gift_effects.module.css";

/** The gifts that are given in a room, one after the other. */
export function LiveGiftEffects({ live }: { live: LivePageController }) {
  const effects = useController(GiftEffects, () => new GiftEffects(live));
  const layer = useRef<HTMLDivElement>(null);
  useSeen(layer, (isSeen) => effects.setSeen(isSeen));
  useEffect(() => {
    // Held for as long as the layer is mounted, and released with it.
    const waking = wakeSoundsByTaps();
    return () => waking.dispose();
  }, []);
  // The effect's number is the key of its view, so a following effect gets fresh state and its own
  // playback, even for the same gift.
  const { current } = effects;
  return (
    <div ref={layer} className={styles.layer} aria-hidden="true">
      {current && (
        <LiveGiftEffectView key={current.number} effect={current} onEnd={() => effects.finish(current)} />
      )}
    </div>
  );
}

/** A gift as it is given: its animation, or at least its picture. */
function LiveGiftEffectView({ effect, onEnd }: { effect: GiftEffect; onEnd: () => void }) {
  // The initial value is read on mount alone. After a failure it stays false for this effect.
  const [canPlay, setCanPlay] = useState(effect.animation !== null);
  return canPlay ? (
    <Animation data={effect.animation!.data} onEnd={onEnd} onFailure={() => setCanPlay(false)} />
  ) : (
    <div className={styles.picture}>
      <AppImage src={effect.gift.logo} width={160} fit="contain" />
    </div>
  );
}

interface AnimationProps {
  data: object;
  onEnd: () => void;
  onFailure: () => void;
}

function Animation({ data, onEnd, onFailure }: AnimationProps) {
  const place = useRef<HTMLDivElement>(null);
  // Lets the running animation call the newest onEnd, though the effect below depends on data
  // alone.
  const end = useEffectEvent(onEnd);
  const fail = useEffectEvent(onFailure);
  useEffect(() => {
    let isGone = false;
    let playing: Disposable | undefined;
    // Playback starts asynchronously. If the view unmounts first, isGone makes a late player
    // dispose of itself and keeps a late failure from setting state.
    playVectorAnimation(place.current!, data, () => end()).then(
      (animation) => {
        playing = animation;
        if (isGone) animation.dispose();
      },
      () => !isGone && fail(),
    );
    return () => {
      isGone = true;
      playing?.dispose();
    };
  }, [data]);
  return <div ref={place} className={styles.animation} />;
}
