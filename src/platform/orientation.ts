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
}

const widthOf = { portrait: 375, landscape: 814 };

/** Keeps a point as large as it was when the phone is laid on its side. */
export function followScreenOrientation(): void {
  const viewport = document.querySelector<HTMLMetaElement>("meta[name=viewport]")!;
  const adapt = () => {
    const held = screen.orientation.type.startsWith("landscape") ? "landscape" : "portrait";
    viewport.content = viewport.content.replace(/width=\d+/, `width=${widthOf[held]}`);
  };
  screen.orientation.addEventListener("change", adapt);
  adapt();
}
