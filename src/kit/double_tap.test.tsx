import { expect, test, vi } from "vitest";
import { sameTapMs } from "./double_tap.ts";

test.each([
  { goesAfter: 0, isCovered: true },
  { goesAfter: 300, isCovered: true },
  { goesAfter: sameTapMs, isCovered: false },
])("the place of a button that goes $goesAfter ms after its tap is covered: $isCovered", (button) => {
  vi.useFakeTimers();
  document.body.innerHTML = "<button></button>";
  document.querySelector("button")!.click();
  vi.advanceTimersByTime(button.goesAfter);
  document.querySelector("button")!.remove();
  vi.advanceTimersByTime(100);
  expect(document.body.hasChildNodes()).toBe(button.isCovered);
  vi.advanceTimersByTime(sameTapMs);
  expect(document.body.hasChildNodes()).toBe(false);
});
