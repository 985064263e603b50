import { expect, test } from "vitest";
import { isValidPhone } from "./phone_number.ts";

test.each([
  ["13800000001", true],
  ["+86 13800000001", true],
  ["(020) 8888 8888", true],
  ["+86 138-0000-0001", false],
  ["12345678", false],
  ["1380000000a", false],
  ["", false],
])("%j is a phone number: %s", (text, isValid) => {
  expect(isValidPhone(text)).toBe(isValid);
});
