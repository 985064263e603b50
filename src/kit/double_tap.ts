/** A second tap within this time belongs to the first, and still means what stood there then. */
export const sameTapMs = 600;

/** In points: the second may miss the first by half of it. */
const coverWidth = 48;
const noTap = { x: 0, y: 0, time: Number.NEGATIVE_INFINITY };
let lastTap = noTap;

const lookMs = 50;
let looking: ReturnType<typeof setInterval> | undefined;

function noteTap({ target, clientX, clientY }: MouseEvent): void {
  lastTap = { x: clientX, y: clientY, time: performance.now() };
  clearInterval(looking);
  const button = (target as Element).closest("button");
  if (button) looking = setInterval(() => coverPlaceOf(button), lookMs);
}

if (typeof document !== "undefined") document.addEventListener("click", noteTap, { capture: true });

/**
 * A button that goes with its tap, as the cross of a notice does, or with the backend's answer leaves its place to what
 * lies below. One that unfolds something is moved away by it.
 */
function coverPlaceOf(button: HTMLButtonElement): void {
  const hasLeft = !button.isConnected || button.ariaExpanded;
  if (hasLeft) coverTapHere();
  if (hasLeft || performance.now() - lastTap.time > sameTapMs) clearInterval(looking);
}

/** For tests: the next one is another user's. */
export function forgetLastTap(): void {
  clearInterval(looking);
  lastTap = noTap;
}

/** For tests: their next file loads this one anew, but keeps the document. */
export function ignoreTaps(): void {
  document.removeEventListener("click", noteTap, { capture: true });
}

/** For whoever puts something else in the place of what was tapped: a second tap doesn't reach it. */
export function coverLastTap(): void {
  const { activeElement } = document;
  // Taps on a web page inside the app aren't heard here: the last may have been anywhere on it, and just now.
  if (activeElement instanceof HTMLIFrameElement) coverAll(activeElement);
  else coverTapHere();
}

/** For whoever moves a list under the finger, too: no tap reaches a row that was elsewhere a moment ago. */
export const coverAll = (view: Element): void => cover(view.getBoundingClientRect(), sameTapMs);

function coverTapHere(): void {
  const { x, y, time } = lastTap;
  cover(
    new DOMRect(x - coverWidth / 2, y - coverWidth / 2, coverWidth, coverWidth),
    time + sameTapMs - performance.now(),
  );
}

function cover({ left, top, width, height }: DOMRect, forMs: number): void {
  if (forMs <= 0) return;
  const cover = document.createElement("div");
  cover.style.cssText = `position: fixed; left: ${left}px; top: ${top}px; width: ${width}px; height: ${height}px`;
  // A finger that goes on moves what lies below: only a tap ends here.
  const letThrough = (isThrough: boolean) => () => {
    cover.style.pointerEvents = isThrough ? "none" : "auto";
  };
  cover.addEventListener("touchstart", letThrough(true), { passive: true });
  cover.addEventListener("touchend", letThrough(false));
  cover.addEventListener("mousedown", (tap) => tap.preventDefault()); // a field that has just opened keeps the keyboard
  document.body.append(cover);
  setTimeout(() => cover.remove(), forMs);
}
