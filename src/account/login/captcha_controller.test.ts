import { expect, test, vi } from "vitest";
import { Settings } from "../../core/environment/settings.ts";
import { accept, fakeBackend, refuse, unreachable } from "../../core/testing/fake_backend.ts";
import { PageStack } from "../../kit/page_stack.ts";
import { openController } from "../../kit/testing/open_controller.ts";
import { Toasts } from "../../kit/toast.ts";
import { CaptchaController } from "./captcha_controller.ts";

const phone = "13800000001";
const path = "/resource/app-do/kaptchaValidate";

test.each([
  {
    name: "no code",
    code: "",
    reply: accept(),
    expected: { calls: 0, showError: true, isNewPicture: false },
  },
  { name: "a wrong one", reply: refuse("验证码不正确"), expected: { showError: true, isNewPicture: true } },
  {
    name: "a wrong one, without a tip",
    reply: refuse(""),
    expected: { showError: true, isNewPicture: true },
  },
  { name: "a broken line", reply: unreachable, expected: { showError: false, isNewPicture: false } },
  { name: "the right one", reply: accept(), expected: { answer: true } },
  { name: "a test phone", exempt: phone, reply: unreachable, expected: { calls: 0, answer: true } },
])("$name", async ({ code = "ab12", exempt = "", reply, expected }) => {
  vi.spyOn(Toasts, "show").mockReturnValue();
  vi.spyOn(Settings, "captchaFreePhone", "get").mockReturnValue(exempt);
  const calls = fakeBackend({ [path]: () => reply });
  const stack = new PageStack();
  stack.push({ name: "/login", kind: "page", render: () => null });
  const route = stack.push({ name: "", kind: "dialog", render: () => null });
  const captcha = openController(new CaptchaController(phone, route));
  const { key } = captcha.captcha;

  captcha.enterCode(code);
  await Promise.all([captcha.confirm(), captcha.confirm()]);
  expect({
    calls: calls.length,
    answer: route.isOpen ? undefined : await route.result,
    showError: captcha.showError,
    isNewPicture: captcha.captcha.key !== key,
    toasts: vi.mocked(Toasts.show).mock.calls.length,
  }).toEqual({
    calls: 1,
    answer: undefined,
    showError: false,
    isNewPicture: false,
    toasts: expected.calls === 0 || expected.answer ? 0 : 1,
    ...expected,
  });
  expect(captcha.codeInput).toBe(code);
});
