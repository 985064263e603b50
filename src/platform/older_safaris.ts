/** What iPhones of the last years and Chromium 109 lack, and the app can't do without. */
export function fillInForOlderSafaris(): void {
  URL.canParse ??= (address, base) => {
    try {
      return Boolean(new URL(address, base));
    } catch {
      return false;
    }
  };
  if (!("onscrollend" in window)) tellScrollEnds();
}

const restMs = 150;

function tellScrollEnds(): void {
  const moving = new Set<EventTarget>();
  let isTouched = false;
  let rest: ReturnType<typeof setTimeout> | undefined;
  const awaitRest = () => {
    clearTimeout(rest);
    rest = setTimeout(() => {
      if (isTouched) return; // a finger may hold it still
      for (const area of moving) area.dispatchEvent(new Event("scrollend"));
      moving.clear();
    }, restMs);
  };
  const release = ({ touches }: TouchEvent) => {
    isTouched = touches.length > 0;
    awaitRest();
  };
  const options = { capture: true, passive: true };
  const follow = ({ target }: Event) => {
    moving.add(target!);
    awaitRest();
  };
  addEventListener("scroll", follow, options);
  const hold = ({ target }: TouchEvent) => {
    isTouched = true;
    // What was touched may leave the page before the finger does, and only itself hears of that then.
    for (const end of ["touchend", "touchcancel"] as const)
      (target as HTMLElement).addEventListener(end, release, options);
  };
  addEventListener("touchstart", hold, options);
}
