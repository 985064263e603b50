import { expect, test, vi } from "vitest";
import { coverLastTap, sameTapMs } from "./double_tap.ts";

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

test("after a tap on a web page, which nobody hears here, all of the page is covered", () => {
  vi.useFakeTimers();
  const page = document.createElement("iframe");
  vi.spyOn(page, "getBoundingClientRect").mockReturnValue(new DOMRect(0, 44, 375, 770));
  vi.spyOn(document, "activeElement", "get").mockReturnValue(page);
  coverLastTap();
  expect(document.querySelector("div")!.style).toMatchObject({
    top: "44px",
    width: "375px",
    height: "770px",
  });
  vi.advanceTimersByTime(sameTapMs);
  expect(document.querySelector("div")).toBeNull();
});

test("a sheet that goes with its button leaves the web page below it to the next tap", () => {
  vi.useFakeTimers();
  const page = document.createElement("iframe");
  vi.spyOn(page, "getBoundingClientRect").mockReturnValue(new DOMRect(0, 44, 375, 770));
  document.body.innerHTML = "<button></button>";
  document.querySelector("button")!.click();
  document.querySelector("button")!.remove();
  vi.spyOn(document, "activeElement", "get").mockReturnValue(page); // it has the focus again
  vi.advanceTimersByTime(100);
  expect(document.querySelector("div")!.style.width).toBe("48px");
  vi.advanceTimersByTime(sameTapMs);
});
