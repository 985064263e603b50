/*
 * Checks which tabs and labels a profile yields, and how ExpertHomeController copes with replies
 * that come late, fail or repeat. The first three tests make a profile from plain JSON and call
 * functions on it; the others open a controller against a fake backend. With slowBackend a request
 * waits until answer() is called for it, so the order of the answers is part of what is tested.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { ApiResponse } from "../../core/net/api_response.ts";
import { Session } from "../../core/session.ts";
import { fakeBackend, slowBackend } from "../../core/testing/fake_backend.ts";
import { openController } from "../../kit/testing/open_controller.ts";
import { Toasts } from "../../kit/toast.ts";
import { Unasked } from "../../kit/unasked.ts";
import { ExpertHomeController } from "./expert_home_controller.ts";
import { ExpertHomeInfoModel } from "./expert_home_models.ts";
import { firstLabel, labelsOf, tabsOf } from "./expert_home_tabs.ts";

const profile = (json: object) => ExpertHomeInfoModel.fromJson(json);
const label = (id: number, type: number, more: object = {}) => ({ id, type, name: `${id}`, ...more });

test("there is a tab for whatever the expert has", () => {
  const titles = (json: object) => tabsOf(profile(json)).map(({ title }) => title);
  expect(titles({})).toEqual([]);
  // The tabs have a fixed order whatever the order in the JSON. A planListCnt of 0 adds no number
  // to the title, and packCnt adds none at all.
  expect(titles({ isArticle: 1, isPlanList: 1, packCnt: 2, plan: 1, planListCnt: 0 })).toEqual([
    "方案",
    "计划单",
    "包月",
    "文章",
  ]);
  expect(titles({ isPlanList: 1, planListCnt: 12, isVideo: 1 })).toEqual(["计划单(12)", "视频"]);
});

test("labels that the app doesn't know are left out; a link says which comes first, or else the server", () => {
  const labelList = [label(1, 5), label(2, 0, { cnt: 7 }), label(3, 2), label(4, 9, { isDefault: 1 })];
  const labels = labelsOf(profile({ labelList, planBasketSingleCnt: 3 }));
  // Type 5 is dropped. Label 2 keeps its own count, label 3 of type 2 takes planBasketSingleCnt,
  // and label 4, with no count anywhere, gets 0.
  expect(labels.map(({ id, cnt }) => [id, cnt])).toEqual([
    [2, 7],
    [3, 3],
    [4, 0],
  ]);
  expect(firstLabel(labels, { labelId: 3, sportsId: 1 })?.id).toBe(3);
  // The server's default, label 4, goes before the link's sport; once the slice cuts it off, sport
  // 2 picks label 3, which is of type 2.
  expect(firstLabel(labels, { sportsId: 2 })?.id).toBe(4);
  expect(firstLabel(labels.slice(0, 2), { sportsId: 2 })?.id).toBe(3);
});

test("an odd tag hides no expert", () => {
  expect(profile({ tagList: [7, "", null, "近5中5"] }).tagList).toEqual(["7", "近5中5"]);
});

beforeEach(() => {
  // Time moves only when a test advances it; a step of 0 ms just lets replies that are ready come
  // through.
  vi.useFakeTimers();
});

test.each([
  [ApiResponse.failed(400, "该专家已停用"), "该专家已停用"],
  [ApiResponse.failed(-1, "网络错误"), undefined], // the page says so
])("who asks for an expert reads why he is refused: %o", async (reply, told) => {
  fakeBackend({ "/user/app-user-home/userInfo": () => reply });
  const home = openController(new ExpertHomeController({ expertId: "7" }));
  await vi.advanceTimersByTimeAsync(0);
  expect(Toasts.current?.text).toBe(told);
  Toasts.hide();
  // The controller notes that nobody asked before it first waits, so the same failure now shows no
  // toast.
  await Unasked.run(() => home.loaded.reload());
  expect(Toasts.current).toBeNull();
});

test("a reload keeps the open tab, and what is shown when it fails", async () => {
  const { calls, answer } = slowBackend();
  const home = openController(new ExpertHomeController({ expertId: "7", index: 3 }));
  const shown = () => [home.tabs.keys[home.tabs.controller.index], home.profile?.fansCnt];
  await answer("userInfo", { plan: 1, packCnt: 1, fansCnt: 1 });
  expect(shown()).toEqual([3, 1]);

  Session.token = "token";
  // The new plan sheet tab goes in before the packs, so the open tab's index changes while its key
  // stays 3. That is why shown() reads the key.
  Session.changes.emit();
  await answer("userInfo", { plan: 1, isPlanList: 1, packCnt: 1, fansCnt: 1 });
  expect(shown()).toEqual([3, 1]);

  home.reload();
  await answer("userInfo", null);
  expect(shown()).toEqual([3, 1]);

  await vi.advanceTimersByTimeAsync(30_000);
  calls.length = 0; // it was asked for again, and nobody has answered
  let listReloads = 0;
  const lists = home.reloads.on(() => listReloads++);
  home.current.setSeen(true); // the user is back
  await answer("userInfo", { plan: 1, isPlanList: 1, packCnt: 1, fansCnt: 2 });
  // The profile is new, with 2 fans, but 30 seconds are too few for the lists to be loaded again.
  expect([...shown(), listReloads]).toEqual([3, 2, 0]);

  home.current.setSeen(false);
  await vi.advanceTimersByTimeAsync(60_000);
  home.current.setSeen(true); // plans that were on sale may be over
  expect(listReloads).toBe(1);
  lists.dispose();
});

test("a link to the videos leads there however late it is known that there are any; what comes later moves nobody", async () => {
  const { answer } = slowBackend();
  const open = (index: number) => openController(new ExpertHomeController({ expertId: "7", index }));
  const [forVideos, forPacks] = [open(4), open(3)];
  const shown = () => [forVideos, forPacks].map(({ tabs }) => tabs.keys[tabs.controller.index]);
  // Two controllers are open, so each request is answered twice, once for every character of "12".
  for (const _ of "12") await answer("list", null);
  for (const _ of "12") await answer("userInfo", { plan: 1, isVideo: 1 });
  // Neither the videos nor the packs are known to exist yet, so both homes fall back to the plans.
  expect(shown()).toEqual([1, 1]);
  await vi.advanceTimersByTimeAsync(8_000);
  for (const _ of "12") await answer("list", [{ content: '{"rid":"homepage_video"}' }]);
  expect(shown()).toEqual([4, 1]);
  // Packs turn up only now, and the home that was opened for them stays on the plans.
  forPacks.reload();
  await answer("userInfo", { plan: 1, isVideo: 1, packCnt: 1 });
  expect(shown()).toEqual([4, 1]);
});

test("a link that names nobody leads to a page that says so at once", async () => {
  slowBackend(); // it hasn't answered anything
  const home = openController(new ExpertHomeController({ expertId: "" }));
  await vi.advanceTimersByTimeAsync(0);
  // An empty id is answered without a request, so the page needs no reply to settle.
  expect([home.loaded.state, home.rooms.state]).toEqual(["empty", "empty"]);
});

test("labels needn't have ids: a link still leads to the plans for its sport", async () => {
  const { answer } = slowBackend();
  const home = openController(new ExpertHomeController({ expertId: "7", sportsId: 2 }));
  const labelList = [1, 2].map((type) => ({ type, name: "单场" }));
  await answer("userInfo", { plan: 1, labelList });
  // Both labels lack an id and share a name, so their type alone can tell them apart; type 2
  // stands second.
  expect(home.labelTabs.controller.index).toBe(1);
});
