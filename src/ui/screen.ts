import { setSystemUiMode } from "../platform/full_screen.ts";
import { isAppTurned, isToldToLie, setScreenOrientations } from "../platform/orientation.ts";

/** An upright page is 375 wide, a lying one 814. A keyboard can leave either with less height than that. */
const widestUpright = 600;

/** Whether the app lies on its side. On a desktop that is its frame, not the window. */
export function isLandscapeOrientation(): boolean {
  const frame = document.querySelector(".app_frame");
  if (frame === null) return false;
  const { clientWidth, clientHeight } = frame;
  // Where Chrome shows all pages larger, the whole screen has less width than that.
  return isAppTurned() || clientWidth > widestUpright || (isToldToLie() && clientWidth > clientHeight);
}

/** The whole screen, lying on its side. To be called soon after a tap. */
export async function enterLandscapeFullScreen(): Promise<void> {
  if (isLandscapeOrientation()) return;
  await setSystemUiMode("immersiveSticky"); // the screen turns only for what fills it
  await setScreenOrientations("landscape");
}

/** Upright again, after what filled the screen on its side. */
export async function restorePortraitMode(): Promise<void> {
  await setSystemUiMode("edgeToEdge");
  if (isToldToLie()) await setScreenOrientations("portrait");
}
