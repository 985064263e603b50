/*
 * Drives a real UserService against a fake backend whose replies each test picks through answer
 * and coupons. The session, the network headers and the storage are shared by the services a test
 * opens one after another, so a second service finds the login the first one left, as a restarted
 * app would. Where order matters, a test keeps a reply in an unresolved promise and lets it go
 * after a second load, a change or a logout.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { AppConfigStore } from "../core/config/config_store.ts";
import { AppNetwork } from "../core/net/api_client.ts";
import type { ApiResponse } from "../core/net/api_response.ts";
import { Session } from "../core/session.ts";
import { StorageService } from "../core/storage/storage_service.ts";
import { accept, fakeBackend, unreachable } from "../core/testing/fake_backend.ts";
import { Container } from "../kit/container.ts";
import { openController } from "../kit/testing/open_controller.ts";
import { AppState } from "../platform/app_state.ts";
import { SecureStore } from "../platform/secure_store.ts";
import { CouponModel } from "./coupons/coupon_models.ts";
import { UserInfoModel } from "./user_models.ts";
import { UserService } from "./user_service.ts";

const infoPath = "/user/usr-do/userInfo";
/**
 * Fields that aren't given get the schema's defaults, so name is "" here. paoGold goes in as text
 * and comes out as a number: "12.5" is read as 12.5.
 */
const recordOf = (id: string, paoGold: unknown = "12.5") => UserInfoModel.fromJson({ id, paoGold });

let answer: () => ApiResponse<unknown> | Promise<ApiResponse<unknown>>;
let coupons: typeof answer;
let calls: ReturnType<typeof fakeBackend>;

beforeEach(() => {
  answer = () => accept(recordOf("7"));
  coupons = () => unreachable;
  // The handlers call the variables anew for each request, so a test can swap a reply while the
  // service is already running.
  calls = fakeBackend({ [infoPath]: () => answer(), "/user/usr-coupon-do/myCouponList": () => coupons() });
  // Each login ends in reloadForUser, which looks this store up in the container.
  Container.put(AppConfigStore, new AppConfigStore());
});

const open = () => openController(new UserService());
/**
 * onLoggedIn returns before the user's record has come. Waiting for the id lets a test start from
 * a user who is fully there.
 */
const signIn = async (users: UserService, token: string, userId = "7") => {
  await users.onLoggedIn(token, userId);
  await vi.waitFor(() => expect(users.user?.id).toBe(userId));
};
const asked = () => calls.filter(([path]) => path === infoPath).length;

test("the login of the last time is taken up, also without a line", async () => {
  const visitor = open();
  await visitor.restoreLogin();
  // Without a token loadUserInfo returns before it asks, hence no request.
  expect([visitor.loggedIn, visitor.user, asked()]).toEqual([false, null, 0]);
  await signIn(visitor, "t");

  // From here on the record can't be loaded, so the 12.5 below can come only from storage.
  answer = () => unreachable;
  const member = open();
  await member.restoreLogin();
  expect([member.loggedIn, member.user?.paoGold, AppNetwork.headers.Authorization]).toEqual([
    true,
    12.5,
    "t",
  ]);
  // A failed load answers null, yet the record on show stays.
  expect(await member.loadUserInfo()).toBeNull();
  expect(member.user?.id).toBe("7");
});

test("back in front, the app asks again what the user has, once for all who want to know", async () => {
  const users = open();
  await signIn(users, "t");
  answer = () => accept(recordOf("7", "20"));
  calls.length = 0;
  AppState.changes.emit("resumed");
  // The event has already called refresh, whose work starts one microtask later. This call comes
  // before that and gets the same promise. The three requests are one for the record and one for
  // each of the two coupon lists.
  await users.refresh(); // so does the page that comes into sight
  expect([users.user?.paoGold, calls.length]).toEqual([20, 3]);
  // The shared promise was dropped when its work began, so this call asks again.
  await users.refresh();
  expect(asked()).toBe(2);
});

test("of two loads the later one counts, also when its answer is the first", async () => {
  const users = open();
  await signIn(users, "t");
  const replies: ((reply: ApiResponse<unknown>) => void)[] = [];
  // Each request leaves its resolver here, so the index in replies is the order of asking.
  answer = () => new Promise((resolve) => replies.push(resolve));
  const loads = [users.loadUserInfo(), users.loadUserInfo()];
  replies[1]!(accept(recordOf("7", "20")));
  await loads[1];
  // This is load 2, and load 3 is already shown. Its 30 is dropped, and the caller gets the record
  // on show, with 20.
  replies[0]!(accept(recordOf("7", "30")));
  expect([(await loads[0])?.paoGold, users.user?.paoGold]).toEqual([20, 20]);

  const early = users.loadUserInfo();
  // The early load has number 4. The change raises shownLoad to 5, so the reply to 4 is ignored,
  // while the load that the change starts is number 5 and counts.
  expect(await users.followChange(Promise.resolve(accept()), { name: "老周" })).toBe(true);
  replies[2]!(accept(recordOf("7")));
  await early;
  expect(users.user?.name).toBe("老周");
  // The server's record has the last word, even where it differs from the change shown before.
  replies[3]!(accept(recordOf("7")));
  await vi.waitFor(() => expect(users.user?.name).toBe(""));
});

test("a change whose answer is lost shows once the server tells of it; one of somebody else never does", async () => {
  const users = open();
  await signIn(users, "t");
  answer = () => accept(recordOf("7", "20"));
  // A lost answer leaves open whether the server took the change. The name isn't shown, but the
  // record is loaded again, and the 20 proves it.
  expect(await users.followChange(Promise.resolve(unreachable), { name: "老周" })).toBe(false);
  await vi.waitFor(() => expect(users.user).toMatchObject({ name: "", paoGold: 20 }));

  let save = (_: ApiResponse<unknown>) => {};
  const saving = new Promise<ApiResponse<unknown>>((resolve) => {
    save = resolve;
  });
  const change = users.followChange(saving, { name: "老周" });
  answer = () => accept(recordOf("8"));
  // User 8 signs in while the change of user 7 is still being saved. followChange compares the ids
  // after the reply and leaves the new user's record alone.
  await signIn(users, "t2", "8");
  save(accept());
  expect([await change, users.user?.name]).toEqual([false, ""]);
});

test("after a logout nothing of the user is left, nor comes back", async () => {
  const users = open();
  // Returns the header as it stands at the moment of the call, so the results tell whether it was
  // emptied before the other services were told.
  const clear = vi.fn(() => AppNetwork.headers.Authorization);
  const registration = Session.whenUserLeaves(clear);
  await signIn(users, "t");
  // Both lists are filled first, or the null counts at the end would prove nothing.
  for (const list of Object.values(users.coupons)) list.setData([CouponModel.create()]);
  const uuid = AppNetwork.headers.uuid;

  let arrive = () => {};
  const late = new Promise<void>((resolve) => {
    arrive = resolve;
  });
  answer = () => late.then(() => accept(recordOf("7")));
  coupons = () => late.then(() => accept([{ id: 1 }]));
  // Both requests leave before the logout and are answered after it.
  const loading = [users.loadUserInfo(), users.refreshCouponCounts()];
  await users.logout();
  arrive();
  await Promise.all(loading);

  expect(clear.mock.results).toEqual([{ type: "return", value: "" }]);
  expect([users.loggedIn, users.user]).toEqual([false, null]);
  expect([users.couponCountStatus0, users.couponCountStatus1]).toEqual([null, null]);
  expect([Session.userId, AppNetwork.headers.Authorization]).toEqual(["", ""]);
  expect([StorageService.read("token"), StorageService.read("userInfo")]).toEqual([null, null]);
  expect(AppNetwork.headers.uuid).not.toBe(uuid);
  registration.dispose();
});

test("who signs out while the login still runs is out", async () => {
  const users = open();
  const entering = users.onLoggedIn("t", "7");
  // onLoggedIn has set the token before its first await, so logout already finds somebody signed
  // in and doesn't return early.
  const leaving = users.logout();
  // Watches from here on, when the login is still waiting: a late step of it must not put its
  // token back into the headers.
  const headers = vi.spyOn(AppNetwork, "setHeader");
  await Promise.all([entering, leaving]);
  expect(headers.mock.calls.filter(([, value]) => value === "t")).toEqual([]);
  expect([users.loggedIn, users.user]).toEqual([false, null]);
  expect([StorageService.read("token"), StorageService.read("login_mark")]).toEqual([null, null]);
});

test("another user finds nothing of the one before; another token of the same user changes nothing", async () => {
  const users = open();
  const clear = vi.fn();
  const registration = Session.whenUserLeaves(clear);
  await signIn(users, "t");
  await signIn(users, "t2");
  // With the same user id nothing is forgotten; only the token is replaced.
  expect([clear.mock.calls.length, AppNetwork.headers.Authorization]).toEqual([0, "t2"]);
  answer = () => accept(recordOf("8"));
  await signIn(users, "t3", "8");
  expect([clear.mock.calls.length, users.user?.id, Session.userId]).toEqual([1, "8", "8"]);
  registration.dispose();
});

test("a login doesn't wait for the user's record, nor for the user's id", async () => {
  const users = open();
  let reply = (_: ApiResponse<unknown>) => {};
  answer = () =>
    new Promise((resolve) => {
      reply = resolve;
    });
  // The reply is still held back and the id is empty, but the token alone makes the user signed
  // in.
  await users.onLoggedIn("t", "");
  expect([users.loggedIn, users.user]).toEqual([true, null]);
  const changed = vi.fn();
  // Listens only after the login has announced itself, so the one call counted comes from the id
  // learnt out of the record.
  const listener = Session.changes.on(changed);
  reply(accept(recordOf("7")));
  await vi.waitFor(() => expect(changed).toHaveBeenCalledOnce());
  expect(Session.userId).toBe("7");
  listener.dispose();
});

// Each row holds the test's name, how the keychain fails and the change that meets the failure.
// Both must end with nobody signed in after a restart.
test.each<[string, () => void, (users: UserService) => Promise<void>]>([
  [
    "a logout that the keychain didn't take stays a logout",
    () => vi.spyOn(SecureStore, "remove").mockRejectedValue(new Error("full")),
    (users) => users.logout(),
  ],
  [
    "a login that the keychain didn't take doesn't bring back the user before",
    () => vi.spyOn(SecureStore, "put").mockRejectedValue(new Error("full")),
    (users) => users.onLoggedIn("t2", "8"),
  ],
])("%s", async (_, breakKeychain, change) => {
  const users = open();
  await signIn(users, "t");
  // Breaks only now, so that the login of user 7 is stored and could come back.
  breakKeychain();
  await change(users);
  await StorageService.reopen(); // the app starts again
  const restarted = open();
  await restarted.restoreLogin();
  expect([restarted.loggedIn, restarted.user, Session.userId]).toEqual([false, null, ""]);
});

test("a login that the keychain gives out late is taken up then", async () => {
  await signIn(open(), "t");
  vi.spyOn(SecureStore, "get").mockRejectedValue(new Error("The keychain doesn't answer"));
  await StorageService.reopen(); // the app starts again
  const restarted = open();
  const restoring = restarted.restoreLogin();
  // restoreLogin takes over what storage holds before its first await, and that is no login yet.
  expect(restarted.loggedIn).toBe(false);
  // The keychain answers again before the late second attempt reads it. That attempt isn't awaited
  // by restoreLogin, hence the waiting below.
  vi.mocked(SecureStore.get).mockRestore();
  await restoring;
  await vi.waitFor(() => expect([restarted.loggedIn, Session.userId]).toEqual([true, "7"]));
});

test("a stored record of somebody else is ignored", async () => {
  await signIn(open(), "t");
  await StorageService.writeJson("userInfo", { id: "8" });
  // Without a reply nothing can replace the ignored record, so user stays null although the login
  // of user 7 holds.
  answer = () => unreachable;
  const restarted = open();
  await restarted.restoreLogin();
  expect([restarted.loggedIn, restarted.user, Session.userId]).toEqual([true, null, "7"]);
});
