import { expect, test } from "vitest";
import { ScrollController } from "./scroll_controller.ts";

test("a list that turns out longer than thought still goes to its row, until somebody touches it", () => {
  let height = 600;
  const element = document.createElement("div");
  Object.defineProperties(element, { clientHeight: { value: 600 }, scrollHeight: { get: () => height } });
  const scroll = new ScrollController();
  scroll.attach(element);
  scroll.addRows({ placeOf: () => 300 - element.scrollTop });

  scroll.toRow("row", 200);
  expect(element.scrollTop).toBe(0);
  height = 900; // its rows are drawn now
  scroll.tell("rowsDrawn");
  expect(element.scrollTop).toBe(100);

  scroll.toRow("row", 200);
  element.dispatchEvent(new Event("touchstart"));
  element.scrollTop = 40;
  scroll.tell("rowsDrawn");
  expect(element.scrollTop).toBe(40);
});
