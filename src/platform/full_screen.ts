export type SystemUiMode =
  /** The system's bars are hidden until the user swipes them in. */
  | "immersiveSticky"
  /** The bars lie over the app's edges. */
  | "edgeToEdge";

/** To be called from a tap: a browser gives the whole screen to nobody else. */
export async function setSystemUiMode(mode: SystemUiMode): Promise<void> {
  try {
    if (mode === "immersiveSticky") await document.documentElement.requestFullscreen();
    else if (document.fullscreenElement) await document.exitFullscreen();
  } catch {
    // The bars stay; everything works below them.
  }
}
