/*
 * Shows one gift effect as a vector animation, or as the gift's logo if there is no animation or
 * it fails to play. A failure travels up through onFailure and sets canPlay to false. The picture
 * never calls onEnd, so its owner has to remove it.
 */
import { useEffect, useEffectEvent, useRef, useState } from "react";
import type { Disposable } from "../../kit/disposable.ts";
import { playVectorAnimation } from "../../platform/vector_animation.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import type { GiftEffect } from "./gift_effects.ts";
import styles from "./live_gift_effect.module.css";

/** A gift as it is given: its animation, or at least its picture. */
export function LiveGiftEffectView({ effect, onEnd }: { effect: GiftEffect; onEnd: () => void }) {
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
  // Effect events reach the newest callbacks without being dependencies, so a new callback doesn't
  // restart the animation.
  const end = useEffectEvent(onEnd);
  const fail = useEffectEvent(onFailure);
  useEffect(() => {
    let isGone = false;
    let playing: Disposable | undefined;
    playVectorAnimation(place.current!, data, () => end()).then(
      (animation) => {
        playing = animation;
        // If the view went before the player was ready, the cleanup found nothing to dispose of,
        // so it is done here.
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
