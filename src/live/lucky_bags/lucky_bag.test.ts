/*
 * Tests a lucky bag from its announcement in the chat to the claim of the prize, with a real
 * RoomBags and LuckyBag over a fake backend and fake timers. Most tests start with announce, which
 * brings bag 3 into the room and hands back the objects that the backend answers from. A test then
 * changes those, moves the clock or calls the bag, and looks at the requests, the results emitted
 * and the toasts.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { UserInfoModel } from "../../account/user_models.ts";
import { UserService } from "../../account/user_service.ts";
import { AppNetwork } from "../../core/net/api_client.ts";
import { accept, fakeBackend, refuse, unreachable } from "../../core/testing/fake_backend.ts";
import { Container } from "../../kit/container.ts";
import { openController } from "../../kit/testing/open_controller.ts";
import { Toasts } from "../../kit/toast.ts";
import { SeverChatMessageType } from "../room/room_message.ts";
import { fakeLive } from "../testing/fake_live.ts";
import { ChatBagModel } from "./bag_models.ts";
import { resultTexts } from "./live_bag_result_dialog.tsx";
import { RoomBags } from "./room_bags.ts";

const info = "/plan/app-live/bagInfo";
const joinPath = "/plan/app-live/bagJoin";
const receivePath = "/plan/app-live/bagReceivePrize";
/**
 * The least that describes an open bag, ten seconds before its draw; each test lays its own fields
 * over it.
 */
const open = { id: 3, bagType: 1, status: 1, prizeSecond: 10, prizeType: 1 };
const toasts: string[] = [];

beforeEach(() => {
  vi.useFakeTimers();
  // The list is shared by all tests here, so it is emptied rather than replaced: the spy pushes
  // into this same array.
  toasts.length = 0;
  vi.spyOn(Toasts, "show").mockImplementation((text) => void toasts.push(text));
  // join and receive go on only for a user who is logged in.
  Container.put(UserService, new UserService()).user = UserInfoModel.create({ type: 1 });
});

/** A room whose host announces a bag; the backend describes it as `state` says at the time. */
async function announce(state: object, changes: Parameters<typeof fakeLive>[0] = {}) {
  // The backend answers from this very object at each request, so a test that changes it decides
  // what the next load finds. The same goes for replies, whose entries can be swapped.
  const bag: Record<string, unknown> = { ...open, ...state };
  const replies = {
    [info]: () => accept(bag),
    [joinPath]: () => accept(),
    [receivePath]: () => accept(),
    "/plan/app-live/chat": () => accept(),
  };
  const calls = fakeBackend(replies);
  const { live, hear } = fakeLive(changes);
  const bags = openController(new RoomBags(live));
  const results = vi.spyOn(bags.results, "emit");
  const tell = (about: object = {}) =>
    hear({
      type: SeverChatMessageType.luckyBag,
      message: JSON.stringify({ id: 3, roomId: 5, status: 1, ...about }),
    });
  tell();
  // The bag is first asked for with some delay after the announcement, so the clock has to move
  // before there is anything to look at.
  await vi.advanceTimersByTimeAsync(1_000);
  const asked = (path: string) => calls.filter(([called]) => called === path).length;
  return { bags, luckyBag: bags.find(3), bag, results, tell, calls, asked, replies };
}

test("a bag is looked at again after its draw, and the winner hears of it once", async () => {
  const { luckyBag, bag, results, tell, asked } = await announce({ join: 1 });
  // Ten full seconds are left although one has passed, because drawnAt counts from the arrival of
  // the answer.
  expect([luckyBag.bag?.id, luckyBag.drawnAt - Date.now()]).toEqual([3, 10_000]);
  // The next load is due 10 seconds to the draw plus 2 for the server, at 12,000 ms: one
  // millisecond earlier there is still only the first request.
  await vi.advanceTimersByTimeAsync(11_999);
  expect(asked(info)).toBe(1);
  Object.assign(bag, { status: 2, prized: 1, finishSecond: 60 });
  await vi.advanceTimersByTimeAsync(1);
  expect(results).toHaveBeenCalledOnce();
  // Without this the second announcement, which loads the bag again, could tell the same win
  // twice.
  luckyBag.noteTold();
  tell({ status: 2 });
  await vi.advanceTimersByTimeAsync(2_000);
  expect(results).toHaveBeenCalledOnce();
});

test.each([
  ["lost", { status: 2, join: 1, prized: 0 }, 0],
  ["didn't take part", { status: 2, join: 0 }, 0],
  ["has taken the prize already", { status: 2, join: 1, prized: 1, received: 1 }, 0],
  ["may have won a coupon, before the end", { status: 2, join: 1, prized: 1, prizeType: 2 }, 0],
  ["has taken a coupon before the end", { status: 3, join: 1, prized: 1, received: 1, prizeType: 2 }, 0],
  ["takes part in a coupon bag that is over", { status: 3, join: 1, prized: 0, prizeType: 2 }, 1],
])("who %s is told %j: %d times", async (_, state, times) => {
  // Only who takes part and hasn't taken the prize can be told. A coupon bag then reports at its
  // end, even to who lost; another bag reports only a prize that is waiting.
  const { results } = await announce(state);
  expect(results).toHaveBeenCalledTimes(times);
});

test("word of an older bag leaves the newer one there, and its winner hears of it", async () => {
  const { bags, results, tell, replies } = await announce({});
  const older = { ...open, id: 2, status: 2, join: 1, prized: 1, finishSecond: 60 };
  const newer = { ...open, id: 3, prizeSecond: 300 };
  // Answers by the id asked for, as two bags are in the room from here on.
  Object.assign(replies, { [info]: ({ bagId }: { bagId: number }) => accept(bagId === 2 ? older : newer) });
  const [sheet] = bags.shown;
  tell({ id: 2, status: 2 });
  await vi.advanceTimersByTimeAsync(1_000);
  expect([bags.shown[0], sheet!.bag?.id]).toEqual([sheet, 3]);
  // One call, and for bag 2: the newer one is still open and has nothing to tell.
  expect(results.mock.calls).toEqual([[bags.find(2)]]);
  // What he has won can still be taken, then only the newer one is left.
  expect(bags.shown.map(({ id }) => id)).toEqual([3, 2]);
  // With the prize taken, bag 2 is no longer awaited, and the next load lets it drop out of the
  // list.
  Object.assign(older, { received: 1 });
  await bags.find(2).load();
  expect(bags.shown.map(({ id }) => id)).toEqual([3]);
});

test.each([
  ["has won a plan", { status: 2, prized: 1 }, ["福袋奖品已领取，可在我的订单中查看"]],
  ["has won a coupon", { status: 3, prized: 1, prizeType: 2 }, ["福袋奖品已领取，可在优惠券中查看"]],
  ["has taken his prize", { status: 2, prized: 1, received: 1 }, []],
  ["could still win", {}, []],
])("who %s and leaves the room takes along what there is", async (_, state, expected) => {
  const { bags, asked } = await announce({ join: 1, ...state });
  // Closing the room's bags closes each LuckyBag, which claims a waiting prize on its way out.
  bags.dispose();
  // Moves no time, but lets the promises of the claim and its toast run.
  await vi.advanceTimersByTimeAsync(0);
  // One toast belongs to one claim, so the length of the expected list is also the number of
  // requests.
  expect([asked(receivePath), toasts]).toEqual([expected.length, expected]);
});

test("who signs out while the room plays on takes along what he has won", async () => {
  const { replies } = await announce({ join: 1, status: 2, prized: 1 });
  AppNetwork.setHeader("Authorization", "t");
  // Answers with the header as it is at the moment of the claim. Getting "t" back proves that the
  // claim went out before signing out removed the login.
  const claim = vi.fn(() => accept(AppNetwork.headers.Authorization));
  replies[receivePath] = claim;
  await Container.find(UserService).logout();
  expect(claim.mock.results.map(({ value }) => value.data)).toEqual(["t"]);
  expect(toasts).toEqual(["福袋奖品已领取，可在我的订单中查看"]);
});

test("a bag of another room is none of this one", async () => {
  const { luckyBag, tell, asked } = await announce({});
  // The room here has id 5. The count of requests stays at the one from the first announcement.
  tell({ id: 9, roomId: 6 });
  await vi.advanceTimersByTimeAsync(2_000);
  expect([asked(info), luckyBag.bag?.id]).toEqual([1, 3]);
});

test("first one follows the host, then writes the comment and takes part", async () => {
  const { luckyBag, calls } = await announce({ needFocus: 1, needMsg: "加油" });
  expect(luckyBag.nextTask).toBe("follow");
  // nextTask is worked out anew at each reading, so following changes it without another load.
  Object.assign(luckyBag.live, { isFollowed: true });
  expect(luckyBag.nextTask).toBe("join");
  const onJoining = vi.fn();
  const led = vi.spyOn(luckyBag.live.draft.sent, "emit"); // to the end of the chat, where the comment shows
  await luckyBag.join(onJoining);
  expect([onJoining, led].map(({ mock }) => mock.calls.length)).toEqual([1, 1]);
  // The comment goes first, then the call to take part, and last the bag is loaded again to see
  // what came of it.
  expect(calls.slice(-3).map(([path]) => path)).toEqual(["/plan/app-live/chat", joinPath, info]);
  expect(toasts).toEqual(["参与成功"]);
});

test.each([
  ["too late", { reply: refuse("来晚了，福袋已开奖"), join: 0 }, ["来晚了，福袋已开奖"]],
  ["without an answer", { reply: unreachable, join: 0 }, ["请稍后再试"]],
  ["with a lost answer", { reply: unreachable, join: 1 }, ["参与成功"]],
])("who joins %s is told so", async (_, { reply, join }, expected) => {
  const { luckyBag, bag, replies } = await announce({});
  // Sets what the bag will say before it answers, as a server may have counted the user in
  // although its reply got lost. Then join finds join at 1 after loading again and reports
  // success; with 0 it falls back to the general failure text.
  replies[joinPath] = () => {
    bag.join = join;
    if (reply.tip) Toasts.show(reply.tip); // as the client does
    return reply as ReturnType<typeof accept>;
  };
  await luckyBag.join(() => {});
  expect(toasts).toEqual(expected);
});

test("who may not write can't take part", async () => {
  const { luckyBag, asked } = await announce({}, { isMuted: true });
  const onJoining = vi.fn();
  await luckyBag.join(onJoining);
  // The callback that closes the sheet isn't called either, so the user stays where he was and
  // sees why.
  expect([onJoining.mock.calls.length, asked(joinPath), toasts]).toEqual([
    0,
    0,
    ["您已被禁言，无法参与福袋"],
  ]);
});

test.each([
  [{ bagType: 1, status: 2, prized: 1 }, "恭喜您抽中福袋", "领取并查看"],
  [{ bagType: 1, status: 3, prized: 1, prizeType: 2 }, "恭喜您抽中福袋", "领取并使用"],
  [{ bagType: 2, status: 1, prized: 1 }, "恭喜您抽中福袋", "等待开奖"],
  [{ bagType: 2, status: 2, prized: 1, prizeType: 2 }, "已开奖", "领取并查看"],
  [{ bagType: 2, status: 1, prized: 0 }, "奖品已领完", "关闭"],
  [{ bagType: 1, status: 2, prized: 0 }, "活动已结束", "关闭"],
])("the result of %j is %s", (bag, title, button) => {
  // The fourth row shows that a drawn speed bag keeps its own button even for a coupon, and the
  // fifth that a speed bag can be lost while still open. The body isn't compared.
  expect(resultTexts(ChatBagModel.create({ prizeType: 1, ...bag }))).toMatchObject({ title, button });
});
