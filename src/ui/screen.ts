import { setSystemUiMode } from "../platform/full_screen.ts";
import { setScreenOrientations } from "../platform/orientation.ts";

/** Whether the app is wider than high. On a desktop that is its frame, not the window. */
export function isLandscapeOrientation(): boolean {
  const frame = document.querySelector(".app_frame");
  return frame !== null && frame.clientWidth > frame.clientHeight;
}

/** Upright again, after what filled the screen on its side. */
export async function restorePortraitMode(): Promise<void> {
  if (!isLandscapeOrientation()) return;
  await setSystemUiMode("edgeToEdge");
  await setScreenOrientations("portrait");
}
