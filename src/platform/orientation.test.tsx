/*
 * Checks that the viewport's width makes up for a browser that enlarges its pages, at the start
 * and after a turn.
 */
import { expect, test, vi } from "vitest";
import { followScreenOrientation } from "./orientation.ts";

test.each([1, 1.25, 1.5])(
  "a page is as wide as ever in a browser that shows all %s times as large",
  (zoom) => {
    const viewport = document.createElement("meta");
    viewport.name = "viewport";
    viewport.content = "width=375, viewport-fit=cover";
    document.head.append(viewport);
    const page = document.documentElement;
    // At zoom 1.25 the first width is 375 / 1.25 = 300, which gives the zoom back. The tag then
    // becomes 469, and 469 / 1.25 rounds to 375.
    vi.spyOn(page, "clientWidth", "get").mockImplementation(() =>
      Math.round(Number(/\d+/.exec(viewport.content)) / zoom),
    );
    const orientation = Object.assign(new EventTarget(), { type: "portrait-primary" });
    vi.stubGlobal("screen", { orientation });

    followScreenOrientation();
    expect(page.clientWidth).toBe(375);
    orientation.type = "landscape-primary";
    orientation.dispatchEvent(new Event("change"));
    expect(page.clientWidth).toBe(814);
    viewport.remove();
  },
);
