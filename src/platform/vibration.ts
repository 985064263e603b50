/** One short pulse, on phones that can. */
export function vibrateOnce(): void {
  try {
    navigator.vibrate?.(100);
  } catch {
    // A browser may refuse it until the page has been touched.
  }
}
