import { pause } from "../kit/pause.ts";

type HeldOrientation = "portrait" | "landscape";

/** Not every browser can turn the screen, or tells how it is held, and TypeScript's types leave it out. */
type TurnableScreen = ScreenOrientation & { lock?: (orientation: HeldOrientation) => Promise<void> };
const turnable = () => screen.orientation as TurnableScreen | undefined;
/** For the others. A keyboard that covers half of the page can deceive it. */
const lying = () => matchMedia("(orientation: landscape)");

/** A screen that can turn has done so by then. In a split window it never does, and the browser never says so. */
const turningMs = 1_000;

/** Says which way the app is shown. A phone's browser turns only what fills the screen: call `setSystemUiMode` before. */
export async function setScreenOrientations(allowed: HeldOrientation): Promise<void> {
  document.documentElement.dataset.orientation = allowed; // turns the frame that the app has on a desktop
  try {
    await Promise.race([turnable()?.lock?.(allowed), pause(turningMs)]);
  } catch {
    // It stays as the user holds it.
  }
  turnApp();
}

const heldNow = (): HeldOrientation =>
  (turnable()?.type.startsWith("landscape") ?? lying().matches) ? "landscape" : "portrait";

/** A wider screen shows the app in a frame that can be turned by itself. */
const isPhone = () => innerWidth < 600;

/** Where the screen stays upright, the app lies on its side instead. */
function turnApp(): void {
  const isTurned = isToldToLie() && heldNow() === "portrait" && isPhone();
  document.documentElement.toggleAttribute("data-turned", isTurned);
}

/** Whether something fills the screen on its side, however the phone is held. */
export const isToldToLie = () => document.documentElement.dataset.orientation === "landscape";

export const isAppTurned = () => document.documentElement.hasAttribute("data-turned");

/** Where an element begins and ends from top to bottom of the app, which may lie on its side. */
export function edgesOf(element: Element): { top: number; bottom: number; height: number } {
  const box = element.getBoundingClientRect();
  return isAppTurned() ? { top: -box.right, bottom: -box.left, height: box.width } : box;
}

/** How far a finger is from the left and upper edge of the app, which may lie on its side. */
export const placeInApp = ({ clientX, clientY }: { clientX: number; clientY: number }) =>
  isAppTurned() ? { x: clientY, y: innerWidth - clientX } : { x: clientX, y: clientY };

const widthOf = { portrait: 375, landscape: 814 };

/**
 * Chrome shows all pages larger for who has asked for that, and leaves them less width than they want. Only the start tells,
 * with the width that index.html wants: what fills the screen isn't asked, nor is a desktop's page.
 */
function zoomOfAllPages(): number {
  const { clientWidth } = document.documentElement;
  const isLessThanRounded = clientWidth > 0 && clientWidth < widthOf.portrait - 1;
  return isLessThanRounded ? widthOf.portrait / clientWidth : 1;
}

/** Keeps a point as large as it was when the phone is laid on its side. */
export function followScreenOrientation(): void {
  const viewport = document.querySelector<HTMLMetaElement>("meta[name=viewport]")!;
  const zoom = zoomOfAllPages();
  const adapt = () => {
    const width = Math.round(widthOf[heldNow()] * zoom);
    viewport.content = viewport.content.replace(/width=\d+/, `width=${width}`);
    turnApp();
  };
  (turnable() ?? lying()).addEventListener("change", adapt);
  adapt();
}
