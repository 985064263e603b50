export type HeldOrientation = "portrait" | "landscape";

/** Not every browser can turn the screen, and TypeScript's types leave it out. */
type TurnableScreen = ScreenOrientation & { lock?: (orientation: HeldOrientation) => Promise<void> };

/** Says which way the app is shown. A phone's browser turns only what fills the screen: call `setSystemUiMode` before. */
export async function setScreenOrientations(allowed: HeldOrientation): Promise<void> {
  document.documentElement.dataset.orientation = allowed; // turns the frame that the app has on a desktop
  try {
    await (screen.orientation as TurnableScreen).lock?.(allowed);
  } catch {
    // It stays as the user holds it.
  }
  turnApp();
}

const heldNow = (): HeldOrientation =>
  screen.orientation.type.startsWith("landscape") ? "landscape" : "portrait";

/** Where the screen stays upright, the app lies on its side instead. */
function turnApp(): void {
  const { dataset } = document.documentElement;
  const isTurned = dataset.orientation === "landscape" && heldNow() === "portrait";
  document.documentElement.toggleAttribute("data-turned", isTurned);
}

/** Where an element stands on the page, as `getBoundingClientRect` tells it of an app that doesn't lie on its side. */
export function boxOf(element: Element): Pick<DOMRect, "top" | "bottom" | "left" | "width" | "height"> {
  const box = element.getBoundingClientRect();
  if (!document.documentElement.hasAttribute("data-turned")) return box;
  const { left, right, top, width, height } = box;
  return { top: innerWidth - right, bottom: innerWidth - left, left: top, width: height, height: width };
}

const widthOf = { portrait: 375, landscape: 814 };

/** Keeps a point as large as it was when the phone is laid on its side. */
export function followScreenOrientation(): void {
  const viewport = document.querySelector<HTMLMetaElement>("meta[name=viewport]")!;
  const adapt = () => {
    viewport.content = viewport.content.replace(/width=\d+/, `width=${widthOf[heldNow()]}`);
    turnApp();
  };
  screen.orientation.addEventListener("change", adapt);
  adapt();
}
