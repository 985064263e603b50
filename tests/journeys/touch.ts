import type { Page } from "playwright-core";

const stepMs = 16;
const restMs = 200;

interface Drag {
  from: [x: number, y: number];
  to: [x: number, y: number];
  /** Lets go only when it has come to rest: then nothing runs on. */
  rests?: boolean;
  /** Keeps the finger on the screen until `lift`. */
  holds?: boolean;
}

/** One finger on the screen of `page`. */
export async function fingerOn(page: Page) {
  const session = await page.context().newCDPSession(page);
  const touch = (type: "touchStart" | "touchMove" | "touchEnd", ...touchPoints: { x: number; y: number }[]) =>
    session.send("Input.dispatchTouchEvent", { type, touchPoints });
  const lift = () => touch("touchEnd");
  const drag = async ({ from, to, rests = false, holds = false }: Drag) => {
    await touch("touchStart", { x: from[0], y: from[1] });
    for (let step = 1; step <= 10; step++) {
      const [x, y] = [0, 1].map((axis) => from[axis]! + ((to[axis]! - from[axis]!) * step) / 10);
      await touch("touchMove", { x: x!, y: y! });
      await page.waitForTimeout(stepMs);
    }
    if (rests) await page.waitForTimeout(restMs);
    if (!holds) await lift();
  };
  return { drag, lift };
}
