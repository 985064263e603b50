import { Emitter } from "../kit/emitter.ts";
import { pause } from "../kit/pause.ts";

type SystemUiMode =
  /** The system's bars are hidden until the user swipes them in. */
  | "immersiveSticky"
  /** The bars lie over the app's edges. */
  | "edgeToEdge";

/** Some browsers never answer. */
const patienceMs = 1_000;

/** To be called from a tap: a browser gives the whole screen to nobody else. */
export async function setSystemUiMode(mode: SystemUiMode): Promise<void> {
  try {
    if (mode === "immersiveSticky") await Promise.race([askForScreen(), pause(patienceMs)]);
    else if (document.fullscreenElement) await document.exitFullscreen();
  } catch {
    // The bars stay; everything works below them.
  }
}

async function askForScreen(): Promise<void> {
  await document.documentElement.requestFullscreen();
  if (!fullScreenEnds.isHeard) await document.exitFullscreen(); // he has left before the browser answered
}

/** Told when the app has the whole screen no longer, also because the user wanted it so. */
export const fullScreenEnds = new Emitter();

/** Whoever fills the screen hears it and gives the screen back: for what opens unasked and stands upright. */
export const leaveFullScreen = (): void => fullScreenEnds.emit();

if (typeof document !== "undefined")
  document.addEventListener("fullscreenchange", () => {
    if (!document.fullscreenElement) fullScreenEnds.emit();
  });
