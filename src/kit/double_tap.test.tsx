import { expect, test, vi } from "vitest";
import { doubleTapMs } from "./double_tap.ts";

test.each([
  { goesAfter: 0, covers: 1 },
  { goesAfter: 300, covers: 1 },
  { goesAfter: doubleTapMs, covers: 0 },
])("a button that goes $goesAfter ms after its tap leaves a cover: $covers", ({ goesAfter, covers }) => {
  vi.useFakeTimers();
  document.body.innerHTML = "<button></button>";
  const button = document.querySelector("button")!;
  button.click();
  vi.advanceTimersByTime(goesAfter);
  button.remove();
  vi.advanceTimersByTime(100);
  expect(document.body.children).toHaveLength(covers);
  vi.advanceTimersByTime(doubleTapMs);
  expect(document.body.children).toHaveLength(0);
});
