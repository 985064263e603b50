import { expect, test } from "vitest";
import { Toasts } from "../../kit/toast.ts";
import { ApiResponse } from "./api_response.ts";
import { envelopeMessageOr, errorTextOf, showFailure } from "./error_text.ts";

test("an error is told in its own words, if it has any", () => {
  expect(errorTextOf(new Error(" 余额不足 "), "失败")).toBe("余额不足");
  expect(errorTextOf("Exception: Exception: x", "失败")).toBe("Exception: x");
  for (const silent of [new Error(), "Exception: ", null]) expect(errorTextOf(silent, "失败")).toBe("失败");
  expect(envelopeMessageOr(ApiResponse.failed(500, " ", " 请稍后 "), "失败")).toBe("请稍后");
  expect(envelopeMessageOr(ApiResponse.failed(500, "m", "t"), "失败")).toBe("m");
  expect(envelopeMessageOr(ApiResponse.failed(500, ""), "失败")).toBe("失败");
});

test("what a call that worked has refused is told, since nobody has shown its tip", () => {
  showFailure({ ...ApiResponse.of(false), tip: "今日次数已用完" }, "解锁失败");
  expect(Toasts.current?.text).toBe("解锁失败");
});
