/*
 * Tables of inputs and expected results for counts, amounts and colours, with most rows at a point
 * where the result changes its form or the text stops being readable.
 */
import { expect, test } from "vitest";
import { isHexColorText, parseHexColor } from "./colour.ts";
import { formatCountWan, formatDecimal2 } from "./numbers.ts";

// The limit is exclusive: 10000 stays plain and 10001 is divided. Number() ignores the spaces
// around a text.
test.each([
  [9999, "9999"],
  [10_000, "10000"],
  [10_001, "1.0万"],
  [12_345, "1.2万"],
  [" 1000000 ", "100.0万"],
  ["", ""],
  ["很多", "0"],
])("counts %s as %s", (count, text) => {
  expect(formatCountWan(count)).toBe(text);
});

// 12.499 makes 1249.9 hundredths, which round to 1250 and print as 12.5.
test.each([
  [12.5, "12.5"],
  [12.499, "12.5"],
  [3, "3"],
  [100, "100"],
  [0.2, "0.2"],
  [-0.125, "-0.13"],
  [1.005, "1.01"],
  [0.1 + 0.2, "0.3"],
  [null, "0"],
])("writes the amount %s as %s", (amount, text) => {
  expect(formatDecimal2(amount)).toBe(text);
});

// Eight digits come in with the alpha first and go out with it last.
test.each([
  ["#FF0000", "#FF0000", true],
  ["#80FF0000", "#FF000080", true],
  ["#abc", "#abc", true],
  ["#abcd", "#ffffff", false],
  ["FF0000", "#ffffff", false],
  ["#GG0000", "#ffffff", false],
  ["", "#ffffff", false],
])("reads the colour %s as %s", (text, colour, isColour) => {
  expect(parseHexColor(text)).toBe(colour);
  expect(isHexColorText(text)).toBe(isColour);
});
