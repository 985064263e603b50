function vibrate(ms: number): void {
  try {
    navigator.vibrate?.(ms);
  } catch {
    // A browser may refuse it until the page has been touched.
  }
}

/** One short pulse, on phones that can. */
export const vibrateOnce = (): void => vibrate(100);

/** For a finger that has moved something to its end. */
export const heavyImpact = (): void => vibrate(30);
