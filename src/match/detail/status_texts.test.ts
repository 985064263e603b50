/*
 * Pins the text of each match state by its code, for both sports.
 */
import { expect, test } from "vitest";
import { basketballStatusText, footballStatusText } from "./status_texts.ts";

test("football states by their codes", () => {
  // Codes 0 and 13 lie just outside the known ones, and both read "未知".
  const texts = [0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13].map(footballStatusText);
  expect(texts.join()).toBe("未知,未,上半场,中场,下半场,加时,点球,完,取消,中断,腰斩,延期,待定,未知");
});

test.each([
  [1, "未"],
  [2, "第一节 03:20"],
  [5, "第二节完"],
  [8, "第四节 03:20"],
  [10, "完场"],
  [11, "中断"],
  [12, ""],
  [13, "延期"],
  [14, ""],
  [15, "待定"],
  [99, ""],
])("the basketball state %i reads %j", (status, text) => {
  // Every state gets the clock, which proves that only running quarters show it.
  expect(basketballStatusText(status, "03:20")).toBe(text);
});

test("a quarter without its clock is only named", () => {
  expect(basketballStatusText(4)).toBe("第二节");
});
