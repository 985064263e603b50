import { expect, test } from "vitest";
import { maskIdNumber, maskName, mistakesIn, tidied } from "./identity.ts";

const right = { name: "周建国", idNumber: "11010119900307123X", smsCode: "123456" };

test.each([
  [{}, []],
  [{ name: " 周建国 ", idNumber: "110101 19900307 123x", smsCode: "123 456" }, []],
  [{ name: "阿卜杜拉·买买提" }, []],
  [{ name: "周" }, ["name"]],
  [{ name: "13800000001" }, ["name"]],
  [{ idNumber: "110101900307123" }, ["idNumber"]],
  [{ idNumber: "1101011990030712345" }, ["idNumber"]],
  [{ idNumber: "X10101199003071234" }, ["idNumber"]],
  [{ idNumber: "周建国", smsCode: "12345" }, ["idNumber", "smsCode"]],
])("%j has mistakes in %j", (entered, fields) => {
  expect(Object.keys(mistakesIn(tidied({ ...right, ...entered })))).toEqual(fields);
});

test("what is shown is masked, also when the server has masked it already", () => {
  expect(["周建国", "周", "", "周**"].map(maskName)).toEqual(["周**", "周", "", "周**"]);
  expect(["110101199003071234", "110***********1234", "1234567", ""].map(maskIdNumber)).toEqual([
    "110***********1234",
    "110***********1234",
    "1234567",
    "",
  ]);
});
