import { expect, test } from "vitest";
import { maskIdNumber, maskName } from "./identity.ts";

test("what is shown is masked, also when the server has masked it already", () => {
  expect(["周建国", "周", "", "周**"].map(maskName)).toEqual(["周**", "周", "", "周**"]);
  expect(["110101199003071234", "110***********1234", "1234567", ""].map(maskIdNumber)).toEqual([
    "110***********1234",
    "110***********1234",
    "1234567",
    "",
  ]);
});
