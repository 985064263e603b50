/*
 * Checks when a tap in the gift panel pays, when it asks first and when it must not pay at all. A
 * small fake backend keeps a balance and a list of what was spent, and answers each order with the
 * next prepared outcome. So a test can let diamonds go out while the reply gets lost, or the other
 * way round. The tests then count the orders and look at the toasts and at whether the panel has
 * finished.
 */
import { beforeEach, expect, type MockInstance, test, vi } from "vitest";
import { UserInfoModel } from "../../account/user_models.ts";
import { UserService } from "../../account/user_service.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { AppNetwork } from "../../core/net/api_client.ts";
import { ApiResponse } from "../../core/net/api_response.ts";
import { Session } from "../../core/session.ts";
import { StorageService } from "../../core/storage/storage_service.ts";
import { startWithEmptyPages } from "../../core/testing/empty_pages.ts";
import { accept, fakeBackend, refuse, unreachable } from "../../core/testing/fake_backend.ts";
import { Container } from "../../kit/container.ts";
import { openController } from "../../kit/testing/open_controller.ts";
import { Toasts } from "../../kit/toast.ts";
import { OpenPayments } from "../../pay/open_payments.ts";
import { AppSocketClient } from "../../socket/app_socket_client.ts";
import { LiveRoom } from "../room/live_room.ts";
import { LiveRoomDetailModel } from "../room/live_room_api.ts";
import { SeverChatMessageType } from "../room/room_message.ts";
import { LiveGiftCatalog } from "./gift_catalog.ts";
import { LiveGiftModel } from "./gift_models.ts";
import { GiftPanelController } from "./gift_panel_controller.ts";

// What becomes of a lost order is waited for without the wait.
vi.mock("../../kit/pause.ts", () => ({ pause: async () => {} }));

const orderPath = "/user/app-gift/order";
const rose = LiveGiftModel.create({ id: 2, price: 2.5 });

/** What of the diamonds goes out, the gift's price or something else, before the reply comes. */
type Outcome = { spends?: number[]; reply: typeof unreachable | Promise<typeof unreachable> };
const paid = { spends: [2.5], reply: accept() as typeof unreachable };
/**
 * `lost(2.5)` is an order that was paid without the app hearing of it; `lost()` is one of which
 * nothing has gone out.
 */
const lost = (...spends: number[]) => ({ spends, reply: unreachable });

/** A user with 10 diamonds; every order is answered by the next of `outcomes`. */
async function openPanel(...outcomes: Outcome[]) {
  Session.token = "t";
  let diamonds = 10;
  const records: object[] = [];
  // Balance and records change together, with the newest record first: after 2.5 and 5.5 the
  // balance is 2 and the record of 5.5 leads.
  const spend = (amount: number) => {
    diamonds -= amount;
    records.unshift({ id: records.length + 1, goldSign: -1, goldChange: amount });
  };
  const users = Container.put(UserService, new UserService());
  // Gives the balance of the moment, so the user's diamonds change only when the app loads them
  // again.
  vi.spyOn(users, "loadUserInfo").mockImplementation(async () => {
    users.user = UserInfoModel.create({ paoGold: diamonds });
    return users.user;
  });
  const detail = { liveId: 7, status: 1, watch: 1, url: "a" };
  const calls = fakeBackend({
    "/user/usr-coupon-do/myCouponList": () => accept([]),
    "/plan/app-live/room": () => accept(detail),
    "/user/usr-do/gold/list": () => accept({ rows: records }),
    // The diamonds go out before the reply is given, as with a payment whose answer is lost. An
    // order beyond the prepared outcomes throws here.
    [orderPath]: () => {
      const { spends = [], reply } = outcomes.shift()!;
      spends.forEach(spend);
      return reply;
    },
  });
  const finish = vi.fn();
  const room = openController(new LiveRoom(LiveRoomDetailModel.fromJson(detail)));
  // Opens another panel for the same room, as a user does who comes back. The second that passes
  // takes it beyond the time in which a tap pays nothing.
  const open = async () => {
    const panel = openController(new GiftPanelController(room, finish));
    await vi.advanceTimersByTimeAsync(1_000);
    return panel;
  };
  const panel = await open();
  const orders = () => calls.filter(([path]) => path === orderPath);
  return { panel, open, finish, orders, users, spend };
}

let toasts: MockInstance;

beforeEach(async () => {
  // Open payments outlast a panel in the storage; one left by an earlier test would change what
  // the next tap does.
  await StorageService.remove("openPayments");
  toasts = vi.spyOn(Toasts, "show").mockReturnValue();
  vi.useFakeTimers();
  startWithEmptyPages();
});

test("two taps are one gift, after which the new balance shows", async () => {
  const { panel, finish, orders, users } = await openPanel(paid);
  // Both calls start before the order is answered, so the second meets one that is still running.
  await Promise.all([panel.send(rose), panel.send(rose)]);
  expect(orders()).toEqual([[orderPath, { sceneId: 7, giftId: 2, giftNum: 1, sceneType: 1 }]]);
  expect(finish).toHaveBeenCalledOnce();
  // The balance is loaded after `send` has ended, so the pending work has to run first: 10 - 2.5 =
  // 7.5.
  await vi.advanceTimersByTimeAsync(0);
  expect(users.user?.paoGold).toBe(7.5);
});

test("a tap that comes right after the panel or another choice pays nothing", async () => {
  const { panel, orders } = await openPanel(paid);
  panel.select(rose);
  // The choice starts the waiting time anew, and 400 ms don't cover it.
  await vi.advanceTimersByTimeAsync(400);
  await panel.send(rose);
  expect(orders()).toEqual([]);
});

test("a tap on gifts that have just come pays nothing", async () => {
  const { panel, orders } = await openPanel(paid);
  // Stands for a list that has just changed; no time passes before the tap.
  Container.find(LiveGiftCatalog).notify();
  await panel.send(rose);
  expect(orders()).toEqual([]);
});

// In the second case the balance falls by 8, from 10 to 2, so it doesn't match the price, yet a
// record of 2.5 is there.
test.each([
  ["was paid", [2.5], true, ""],
  ["was paid beside something else", [2.5, 5.5], true, ""],
  ["may still be on its way", [], false, "赠送结果待确认，请稍后再试"],
])("a gift whose reply was lost %s", async (_, spends, isDone, toast) => {
  const { panel, finish } = await openPanel(lost(...spends));
  await panel.send(rose);
  expect([finish.mock.calls.length === 1, toasts.mock.calls[0]?.[0] ?? ""]).toEqual([isDone, toast]);
});

test("the same gift from another phone isn't taken for one that got lost here", async () => {
  const { panel, finish, spend } = await openPanel(lost());
  // Spent before the order goes out, so this record of the same amount can't belong to it.
  spend(rose.price);
  await panel.send(rose);
  expect([finish.mock.calls, toasts.mock.calls[0]?.[0]]).toEqual([[], "赠送结果待确认，请稍后再试"]);
});

test("a gift that may have been paid isn't paid again without a question, after a new start of the app either", async () => {
  const { panel, open, orders } = await openPanel(lost(), paid);
  await panel.send(rose);
  // The next panel gets a new OpenPayments, which knows only what was stored.
  Container.delete(OpenPayments);
  // Not awaited: the call stays pending until the question is answered below.
  const sending = (await open()).send(rose);
  await vi.advanceTimersByTimeAsync(0);
  expect(orders()).toHaveLength(1);
  AppRouter.stack.pop("confirm");
  await sending;
  expect(orders()).toHaveLength(2);
});

test("a gift that arrives during the question isn't sent again", async () => {
  const { panel, open, orders, spend } = await openPanel(lost());
  await panel.send(rose);
  const sending = (await open()).send(rose);
  await vi.advanceTimersByTimeAsync(0);
  // The first gift turns up while the question is open, so the records must be looked at again
  // after the answer.
  spend(rose.price);
  AppRouter.stack.pop("confirm");
  await sending;
  expect([orders().length, toasts.mock.lastCall?.[0]]).toEqual([1, "上一份礼物已送出"]);
});

test("an expired login is renewed, and the next tap gives", async () => {
  const { panel, finish } = await openPanel(paid);
  const askForLogin = vi.fn(async () => {
    Session.token = "new";
    return true;
  });
  Session.askForLogin.fill(askForLogin);
  const post = vi.mocked(AppNetwork.post).getMockImplementation()!;
  // Only the next post is refused, before it reaches the fake backend; the paid outcome is still
  // there for the second tap.
  vi.mocked(AppNetwork.post).mockImplementationOnce(async () => {
    Session.noteRefused("t");
    return ApiResponse.failed(401, "登录已失效", "登录已失效");
  });
  await panel.send(rose);
  vi.mocked(AppNetwork.post).mockImplementation(post);
  await panel.send(rose);
  expect([askForLogin.mock.calls.length, finish.mock.calls.length, toasts.mock.calls]).toEqual([1, 1, []]);
});

test("the next user isn't asked about a gift of the one who has just left", async () => {
  const { panel, open, orders } = await openPanel(lost(), paid);
  // Set before the order, so that the open payment belongs to user 1.
  Session.userId = "1";
  await panel.send(rose);
  await Session.forgetUser();
  [Session.token, Session.userId] = ["u", "2"];
  // Nobody answers a dialog here, so a question to the new user would leave this waiting.
  await (await open()).send(rose);
  expect(orders()).toHaveLength(2);
});

test("who meant the gift whose payment has come to light since pays no second one", async () => {
  const { panel, open, orders, spend } = await openPanel(lost(), paid);
  await panel.send(rose);
  // The payment shows up only after the first panel has given up on it. The second panel finds it
  // without asking.
  spend(rose.price);
  await (await open()).send(rose);
  expect([orders().length, toasts.mock.lastCall?.[0]]).toEqual([1, "上一份礼物已送出"]);
});

test("too few diamonds lead to the recharge page, with the panel still there", async () => {
  // The code, not the text, is what marks a balance that is too low.
  const tooLow = { ...refuse("余额不足"), code: 1002 } as typeof unreachable;
  const { panel, finish } = await openPanel({ reply: tooLow });
  await panel.send(rose);
  expect(AppRouter.stack.top?.kind).toBe("dialog");
  AppRouter.stack.pop("confirm");
  await vi.advanceTimersByTimeAsync(0);
  // `finish` wasn't called, so the panel is still open behind the recharge page.
  expect([AppRouter.currentRoute, finish.mock.calls]).toEqual(["/my/recharge", []]);
});

test("who has given something to a host who ended meanwhile hears that it was given", async () => {
  // Replaced by the promise's resolver, which lets the test choose when the reply comes.
  let answer = (_: typeof unreachable) => {};
  const reply = new Promise<typeof unreachable>((resolve) => {
    answer = resolve;
  });
  const { panel } = await openPanel({ spends: [2.5], reply });
  const sending = panel.send(rose);
  // Lets the order go out before the host stops; after that it would be refused.
  await vi.advanceTimersByTimeAsync(0);
  const { stop } = SeverChatMessageType;
  AppSocketClient.receive({ type: 2, tag: "7", data: { type: stop, status: 2 } });
  // The broadcast has been over for three seconds when the reply comes, and the user still has to
  // hear of the gift.
  await vi.advanceTimersByTimeAsync(3_000);
  answer(accept() as typeof unreachable);
  await sending;
  expect(toasts.mock.calls).toEqual([["礼物已送出", undefined]]);
});

test("nobody pays for a gift that the host no longer sees, and the panel closes with the broadcast", async () => {
  const { panel, finish, orders } = await openPanel(paid);
  const hear = (type: number) => AppSocketClient.receive({ type: 2, tag: "7", data: { type, status: 2 } });
  const { start, stop } = SeverChatMessageType;
  hear(stop);
  await panel.send(rose);
  expect([orders(), toasts.mock.calls[0]?.[0]]).toEqual([[], "本场直播已结束"]);
  // A new start before the panel has closed keeps it open, even five seconds later.
  hear(start);
  await vi.advanceTimersByTimeAsync(5_000);
  expect(finish).not.toHaveBeenCalled();
  // This time no start follows, and within two seconds the panel closes.
  hear(stop);
  await vi.advanceTimersByTimeAsync(2_000);
  expect(finish).toHaveBeenCalled();
});
