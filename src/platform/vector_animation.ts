import { type Disposable, disposable } from "../kit/disposable.ts";

/** Thirty pictures a second look smooth, and leave a phone half of its time for the page below. */
const stepMs = 33;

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
  const item = lottie.loadAnimation({
    container: place,
    animationData: animation,
    loop: false,
    autoplay: false,
    rendererSettings: { preserveAspectRatio: "xMidYMid meet" },
  });
  const start = performance.now();
  const steps = setInterval(() => {
    const frame = ((performance.now() - start) / 1_000) * item.frameRate;
    if (frame < item.totalFrames) return item.goToAndStop(frame, true);
    clearInterval(steps);
    onEnd();
  }, stepMs);
  return disposable(() => {
    clearInterval(steps);
    item.destroy();
  });
}
