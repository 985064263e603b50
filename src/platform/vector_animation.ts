import type { AnimationItem } from "lottie-web";
import { type Disposable, disposable } from "../kit/disposable.ts";

/**
 * Plays a Lottie animation once in `place`, and says when it is over. What can't be played throws. The player loads with
 * the first one.
 */
export async function playVectorAnimation(
  place: HTMLElement,
  animation: object,
  onEnd: () => void,
): Promise<Disposable> {
  const { default: lottie } = await import("lottie-web/build/player/lottie_light");
  let item: AnimationItem | undefined;
  const stopping = disposable(() => item?.destroy());
  try {
    item = lottie.loadAnimation({
      container: place,
      animationData: animation,
      loop: false,
      autoplay: true,
      rendererSettings: { preserveAspectRatio: "xMidYMid meet" },
    });
  } catch (error) {
    place.replaceChildren();
    throw error;
  }
  item.addEventListener("complete", onEnd);
  return stopping;
}
