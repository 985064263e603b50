import { beforeEach, expect, test, vi } from "vitest";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { Session } from "../../core/session.ts";
import { startWithEmptyPages } from "../../core/testing/empty_pages.ts";
import { accept, fakeBackend, refuse, unreachable } from "../../core/testing/fake_backend.ts";
import { Container } from "../../kit/container.ts";
import { openController } from "../../kit/testing/open_controller.ts";
import { Toasts } from "../../kit/toast.ts";
import { type VendorOutcome, VendorScreens } from "../../platform/vendor_screens.ts";
import { UserInfoModel } from "../user_models.ts";
import { UserService } from "../user_service.ts";
import { SecuritySettingsController } from "./security_controller.ts";

const infoPath = "/user/usr-do/userInfo";
const listPath = "/user/app-auth/authList";
const bindPath = "/user/app-auth/authBind";
const unbindPath = "/user/app-auth/authUnBind";

/** Null when it can't be loaded. */
let user: object | null;
let authList: () => ReturnType<typeof accept>;
let answer: ReturnType<typeof accept>;
let calls: ReturnType<typeof fakeBackend>;
let outcome: VendorOutcome;
const toast = () => vi.mocked(Toasts.show).mock.lastCall?.[0];
const asked = (path: string) => calls.filter(([called]) => called === path).map(([, data]) => data);

beforeEach(() => {
  Session.token = "t";
  user = { id: "7", phone: "13800000001" };
  authList = () => accept([]);
  answer = accept();
  outcome = "accepted";
  calls = fakeBackend({
    [infoPath]: () => (user ? accept(UserInfoModel.fromJson(user)) : unreachable),
    [listPath]: () => authList(),
    [bindPath]: () => answer,
    [unbindPath]: () => answer,
  });
  vi.spyOn(Toasts, "show").mockReturnValue();
  VendorScreens.standIn.fill(async () => outcome);
  startWithEmptyPages();
});

async function open() {
  Container.put(UserService, new UserService());
  const security = openController(new SecuritySettingsController());
  await security.refresh();
  return security;
}

test.each([
  [{ phone: "13800000001" }, "138****0001", false],
  [{ phone: "+8613800000001" }, "", false],
  [{ phone: "23800000001" }, "", false],
  [{ realName: "周建国" }, "", false],
  [{ phone: "13800000001", cardId: "110***********1234" }, "138****0001", true],
])("of the user %j the pages show %o", async (record, maskedPhone, realNameDone) => {
  user = record;
  expect(await open()).toMatchObject({ maskedPhone, realNameDone });
});

test("a member whose record is missing isn't shown as one without a phone", async () => {
  user = null;
  const security = await open();
  expect(security.loadState).toBe("failure");
  user = { id: "7" };
  const loading = security.refresh();
  expect(security.loadState).toBe("loading");
  await loading;
  expect(security.loadState).toBe("success");
});

test("the bound WeChat account is known by its type, and stays known when a load fails", async () => {
  authList = () => unreachable;
  const security = await open();
  expect([security.wechatName, toast()]).toEqual([undefined, undefined]); // nobody has asked for it
  await security.toggleWeChat(); // asks again before it does anything
  expect(toast()).toBe("网络错误，请检查网络连接");
  authList = () => accept([{ type: 11, name: "周" }]);
  await security.toggleWeChat();
  expect([security.wechatName, asked(listPath).length]).toEqual(["周", 3]);
  expect([...asked(bindPath), ...asked(unbindPath)]).toEqual([]);

  for (const [records, name] of [
    [[{ type: 3, name: "别的" }], ""],
    [[{ type: 16, name: "老周" }, { type: 3 }], "老周"],
    [[{ type: 11 }], ""],
    [[{ type: 11, name: "周" }], "周"],
  ] as const) {
    authList = () => accept(records.map((record) => ({ name: "", ...record })));
    await security.refresh();
    expect(security.wechatName).toBe(name);
  }
  authList = () => unreachable;
  await security.refresh();
  expect(security.wechatName).toBe("周");
});

test("WeChat is bound with the code of this page's own authorisation, once", async () => {
  const security = await open();
  outcome = "cancelled";
  await security.toggleWeChat();
  outcome = "failed";
  await security.toggleWeChat();
  expect([asked(bindPath), toast()]).toEqual([[], "无法打开微信，请稍后重试"]);

  outcome = "accepted";
  authList = () => accept([{ type: 11, name: "老周" }]);
  await Promise.all([security.toggleWeChat(), security.toggleWeChat()]);
  expect(asked(bindPath)).toEqual([{ wxCode: expect.stringMatching(/^demo-/), loginType: 11 }]);
  expect([toast(), security.wechatName]).toEqual(["绑定成功", "老周"]);
});

test("WeChat is unbound when the user confirms, the server agrees and a phone is left to sign in with", async () => {
  authList = () => accept([{ type: 11, name: "老周" }]);
  const security = await open();
  const unbind = async (choice: string) => {
    const step = security.toggleWeChat();
    AppRouter.stack.top!.close(choice);
    await step;
  };
  await unbind("cancel");
  expect(asked(unbindPath)).toEqual([]);
  answer = refuse("稍后再试");
  await unbind("confirm");
  expect(security.wechatName).toBe("老周");
  answer = accept();
  await unbind("confirm");
  expect([asked(unbindPath), toast(), security.wechatName]).toEqual([[11, 11], "解绑成功", ""]);

  user = { id: "7" };
  await security.refresh();
  await security.toggleWeChat();
  expect([toast(), asked(unbindPath).length]).toEqual(["请绑定手机号后再解绑", 2]);
});
