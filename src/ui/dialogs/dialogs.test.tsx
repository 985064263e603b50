import { act, fireEvent, screen } from "@testing-library/react";
import { beforeEach, expect, test, vi } from "vitest";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { renderPage } from "../../core/testing/render_page.tsx";
import { showAlertDialog } from "./app_dialog.tsx";
import { askUser } from "./ask_user.ts";
import { showConfirmSheet } from "./confirm_sheet.tsx";
import { showOptionPicker } from "./option_picker.tsx";
import { showVendorSheet } from "./vendor_sheet.tsx";

const { stack } = AppRouter;

beforeEach(() => {
  renderPage("page");
});

const goBack = () => stack.back();
const tap = (name: string) => () => fireEvent.click(screen.getByRole("button", { name }));
const tapBeside = () => fireEvent.click(screen.getByRole("dialog"));
const pressEscape = () => fireEvent.keyDown(document.body, { key: "Escape" });

const alert = () => showAlertDialog({ title: "上传日志", content: "是否上传？" });
const card = () => showConfirmSheet({ content: "确定注销账户吗", cancelText: "取消", confirmText: "注销" });
const looseCard = () => showConfirmSheet({ content: "说明", confirmText: "知道了", dismissible: true });
const question = () => askUser({ content: "是否上传？" });
const firmQuestion = () => askUser({ look: "card", content: "确定注销账户吗" });
const picker = () => showOptionPicker(["全部", "礼物"], 1);
const paymentOffline = () => {
  vi.spyOn(globalThis, "fetch").mockRejectedValue(new TypeError("Failed to fetch"));
  return showVendorSheet({ title: "支付", acceptText: "付款", payment: "7" });
};

test.each([
  ["an alert", "confirmed", alert, tap("确定"), "confirm"],
  ["an alert", "cancelled", alert, tap("取消"), "cancel"],
  ["an alert", "left with the back button", alert, goBack, undefined],
  ["an alert", "left with Escape", alert, pressEscape, undefined],
  ["an alert", "left by its barrier", alert, tapBeside, undefined],
  ["a card", "confirmed", card, tap("注销"), "confirm"],
  ["a loose card", "left by its barrier", looseCard, tapBeside, undefined],
  ["a question", "confirmed", question, tap("确定"), true],
  ["a question", "left by its barrier", question, tapBeside, false],
  ["a firm question", "confirmed", firmQuestion, tap("确定"), true],
  ["a firm question", "cancelled", firmQuestion, tap("取消"), false],
  ["a firm question", "left with the back button", firmQuestion, goBack, false],
  ["a picker", "confirmed without a turn", picker, tap("确定"), 1],
  ["a picker", "cancelled", picker, tap("取消"), undefined],
  ["a payment", "that nobody hears of", paymentOffline, tap("付款"), "failed"],
  ["a payment", "that nobody hears of, and left", paymentOffline, tap("付款后自行返回"), "unanswered"],
])("%s %s", async (_what, _how, open, answer, expected) => {
  let result: Promise<unknown> | undefined;
  act(() => {
    result = open();
  });
  expect(stack.top?.kind).toBe("dialog");
  act(() => {
    answer();
  });
  expect(await result).toBe(expected);
  expect(stack.top?.name).toBe("/page");
});

test("a firm card stays when the user taps beside it", () => {
  act(() => {
    card();
  });
  act(() => {
    tapBeside();
  });
  expect(stack.top?.kind).toBe("dialog");
});
