/*
 * Tests a sport's channel from the editors' raw entries up to the controller's tabs and feeds. The
 * first tests call the reading of the configuration and the counting of visits directly. The
 * others open a controller over a fake backend and drive it by pulls, tab choices, visibility and
 * changed rules, then look at the selected tab, the feeds or the logged requests. Time is faked
 * throughout, so answers, retries and delays move on only when a test advances the clock.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { ExpertFollows } from "../../account/follow/follows.ts";
import { AppConfigStore } from "../../core/config/config_store.ts";
import { ShowRuleKey, ShowRuleService } from "../../core/config/show_rules.ts";
import { MatchSportsType } from "../../core/match_sports_type.ts";
import { Session } from "../../core/session.ts";
import { accept, fakeBackend, unreachable } from "../../core/testing/fake_backend.ts";
import { Container } from "../../kit/container.ts";
import { openController } from "../../kit/testing/open_controller.ts";
import { HomeSportController } from "./home_sport_controller.ts";
import { readSportChannel } from "./sport_channel_config.ts";
import { countVisit } from "./visit_count.ts";

beforeEach(() => {
  // A fixed start time keeps the counting of visits within a time span independent of the real
  // clock.
  vi.useFakeTimers({ now: new Date("2026-03-07T12:00:00") });
  Session.token = "t";
});

/**
 * Strings go through unchanged so that a test can pass broken JSON such as "{"; other content is
 * encoded, as the backend delivers it.
 */
const item = (button: string, title: string, content: unknown) => ({
  button,
  title,
  content: typeof content === "string" ? content : JSON.stringify(content),
});
/**
 * The order matters: index 0 is the list of followed experts, and index 1 is where the controller
 * goes when the current list turns out to be empty.
 */
const planTabs = [
  item("7", "关注", {}),
  item("7", "热门", { searchType: 1 }),
  item("7", "免费", { searchType: 5 }),
];

test("an entry that can't be read is left out", () => {
  const items = [
    item("1", "", {
      list: [{ type: "six" }, { type: 6, param: { list: [{ id: 3, name: "命中" }, { id: [] }] } }],
    }),
    item("7", "不中退", { searchType: 2, extParams: { activityIds: [7] } }),
    item("7", "坏", { searchType: "二" }),
    item("7", "坏", "{"),
  ];
  const { sections, hotExpertChannels, planTabs } = readSportChannel(items as never);
  // The section with type "six" is gone, and so is the hot expert whose id is an array; the one
  // that stays gets an empty icon. Of the two entries titled 坏 one still makes a tab, with id 0
  // and no activityIds.
  expect(sections).toEqual([6]);
  expect(hotExpertChannels).toEqual([{ id: 3, name: "命中", icon: "" }]);
  expect(planTabs.map(({ id, params }) => [id, params.activityIds])).toEqual([
    [901, [7]],
    [0, undefined],
  ]);
});

// The editors' aspect is height by width, so the result is its inverse: 0.5 gives 2, and the
// string "0.2" gives 5. A missing or unreadable value gives 4.
test.each([
  [{}, 4],
  [{ aspect: 0.5 }, 2],
  [{ aspect: "0.2" }, 5],
  [{ aspect: "high" }, 4],
])("editors who say %j get banners that are %i times as wide as high", (param, aspect) => {
  // The decoys come first: a section of another type with an aspect of 1, and one of type 1
  // without parameters. Neither may decide the result.
  const items = [
    item("1", "", { list: [{ type: 2, param: { aspect: 1 } }, { type: 1 }, { type: 1, param }] }),
  ];
  expect(readSportChannel(items as never).bannerAspect).toBe(aspect);
});

test("after enough visits within the time a channel opens with the tab of the editors' choice", () => {
  const rule = { type: 7, show: "热门", n: 2, m: 60 };
  const visit = () => countVisit("planShow", 1, rule, [{ name: "关注" }, { name: "热门" }]);
  // With n = 2 the third visit yields index 1, the place of 热门, and the count starts again, so the
  // fourth yields null.
  expect([visit(), visit(), visit(), visit()]).toEqual([null, null, 1, null]);
  vi.advanceTimersByTime(61 * 60_000);
  // The fourth visit is now 61 minutes old, beyond the 60 of the rule. If it still counted, the
  // second visit here would already yield 1.
  expect([visit(), visit(), visit()]).toEqual([null, null, 1]);
});

interface Plans {
  followed?: object[];
  hot?: object[];
  /** Experts to follow. */
  suggested?: () => ReturnType<typeof accept> | Promise<ReturnType<typeof accept>>;
}

/**
 * Opens a signed-in channel and returns it with a feed for each tab and the log of requests. The
 * plan handlers read the given object at each request, so a test can change its lists later and
 * see the change after the next load.
 */
async function openChannel(plans: Plans) {
  const calls = fakeBackend({
    "/resource/app-do/list": () => accept(planTabs),
    "/plan/app-live/roomSummary": () => accept({}),
    "/plan/app-plan-do/lastPlanFocus": () => accept({ rows: plans.followed ?? [] }),
    "/plan/app-plan-do/lastPlanHot": () => accept(plans.hot ?? []),
    "/plan/app-plan-list/list": () => accept([]),
    "/plan/app-expert-do/my": () => accept({ rows: [{}] }),
    "/plan/app-expert-do/expertHot": () => accept([]),
    "/plan/app-expert-do/expertSuggest": plans.suggested ?? (() => unreachable),
    "/plan/app-live/roomList": () => accept([]),
  });
  const page = openController(
    new HomeSportController({ rid: "homepage_foot", title: "足球", sportsId: MatchSportsType.football }),
  );
  // The tabs exist only after the editors' list has been answered; asking for feeds before that
  // would give none. The first feed asked for is the one that may move the selection to index 1 if
  // it comes back empty.
  await vi.advanceTimersByTimeAsync(0);
  const feeds = page.planTabs.map((tab) => page.feedOf(tab));
  await vi.advanceTimersByTimeAsync(0);
  return { page, feeds, calls };
}

test("a pull leaves the user on his tab unless it has become empty", async () => {
  const plan = { planId: 1, expertId: "1" };
  const plans: Plans = { followed: [plan], hot: [plan] };
  const { page } = await openChannel(plans);
  const pull = async () => {
    await page.refresher.refresh();
    return page.planTabBar!.index;
  };
  // The pull looks only at the tab shown: 2 and 0 stay while they have plans, and 0 gives way to 1
  // once the followed list is empty.
  page.planTabBar!.select(2);
  expect(await pull()).toBe(2);
  page.planTabBar!.select(0);
  expect(await pull()).toBe(0);
  plans.followed = [];
  expect(await pull()).toBe(1);
});

test("a channel doesn't open with an empty list, but the user may go there", async () => {
  expect((await openChannel({ followed: [{ planId: 1, expertId: "1" }] })).page.planTabBar!.index).toBe(0);
  const { page } = await openChannel({});
  expect(page.planTabBar!.index).toBe(1);
  // A choice by the user starts no check for emptiness; only the first feed and a pull do, so
  // index 2 stays.
  page.planTabBar!.select(2);
  await vi.advanceTimersByTimeAsync(0);
  expect(page.planTabBar!.index).toBe(2);
});

test("following several experts at once brings their plans", async () => {
  const plans: Plans = {};
  const { feeds, calls } = await openChannel(plans);
  const [followed] = feeds;
  // The list is empty although somebody is followed, since the backend reports one followed expert
  // but no plans.
  expect([followed!.plans.state, followed!.followsAnybody]).toEqual(["empty", true]);
  plans.followed = [{ planId: 1, expertId: "1" }];
  // Emptying the array in place keeps it the log that the backend writes to.
  calls.length = 0;
  ExpertFollows.tell(["1", "2", "3"], true);
  await vi.advanceTimersByTimeAsync(0);
  // One entry in the log shows that three new follows cause a single request, and that the other
  // two feeds don't load.
  expect(calls.map(([path]) => path)).toEqual(["/plan/app-plan-do/lastPlanFocus"]);
  expect(followed!.plans.cards).toHaveLength(1);
});

test("members are proposed experts as soon as the configuration has come, however late it is", async () => {
  const { feeds } = await openChannel({});
  const proposed = () => feeds.map(({ suggested }) => suggested?.currentBatch.length);
  expect(proposed()).toEqual([undefined, undefined, undefined]);
  fakeBackend({
    "/resource/app-do/list": () => accept([item("dialog_config", "", {})]),
    "/plan/app-expert-do/expertSuggest": () => accept([{ id: "8" }]),
  });
  void Container.find(AppConfigStore).loadStartData();
  await vi.advanceTimersByTimeAsync(0);
  // Only the feed of followed experts proposes anybody; the other tabs stay without.
  expect(proposed()).toEqual([1, undefined, undefined]);
});

test.each([
  ["wait until nobody reads the plans", [{ planId: 1, expertId: "1" }], undefined],
  ["are there as soon as they can be when there are no plans", [], 1],
])("experts to follow who come late %s", async (_, followed, meanwhile) => {
  const { page, feeds } = await openChannel({ followed });
  // Opening with an empty followed list has moved the selection to index 1, so the tab has to be
  // chosen again for its feed to count as seen.
  page.planTabBar!.select(0);
  page.setPlansSeen(true);
  await vi.advanceTimersByTimeAsync(2_000);
  // The first request fails and a later one succeeds, so the experts can come only through a retry
  // within the 30 seconds below.
  const answers = [unreachable, accept([{ id: "8" }])];
  fakeBackend({
    "/resource/app-do/list": () => accept([item("dialog_config", "", {})]),
    "/plan/app-expert-do/expertSuggest": () => answers.shift()!,
  });
  void Container.find(AppConfigStore).loadStartData();
  await vi.advanceTimersByTimeAsync(30_000);
  // With a plan on screen nothing is proposed yet, as it would push the cards down under the
  // reader; with no plans the one expert is already there.
  expect(feeds[0]!.suggested?.currentBatch.length).toBe(meanwhile);
  page.setPlansSeen(false);
  await vi.advanceTimersByTimeAsync(0);
  expect(feeds[0]!.suggested?.currentBatch).toHaveLength(1);
});

test.each([
  ["a pull", (page: HomeSportController) => page.refresher.refresh()],
  ["a look at other plans", (page: HomeSportController) => page.planTabBar!.select(1)],
])("experts to follow who have come while one reads are there after %s", async (_, act) => {
  fakeBackend({ "/resource/app-do/list": () => accept([item("dialog_config", "", {})]) });
  await Container.find(AppConfigStore).loadStartData();
  // Each request is answered after 1,500 ms, so the answer is still pending when the channel has
  // opened and arrives while the plans are being read.
  const slowly = () =>
    new Promise<ReturnType<typeof accept>>((resolve) => setTimeout(resolve, 1_500, accept([{ id: "8" }])));
  const { page, feeds } = await openChannel({ followed: [{ planId: 1, expertId: "1" }], suggested: slowly });
  page.planTabBar!.select(0);
  page.setPlansSeen(true);
  await vi.advanceTimersByTimeAsync(5_000);
  expect(feeds[0]!.suggested).toBeUndefined();
  void act(page);
  // 900 ms is longer than the 600 ms after which the controller tells feeds that another tab was
  // chosen, but shorter than a new answer takes. So the experts shown must be those that had
  // already arrived.
  await vi.advanceTimersByTimeAsync(900);
  expect(feeds[0]!.suggested?.currentBatch).toHaveLength(1);
});

test("two tabs may show plans of one kind, each its own", async () => {
  const { page, calls } = await openChannel({});
  calls.length = 0;
  // Both tabs have the same searchType and differ in title and activityIds; tabs with equal keys
  // would be reduced to the first.
  const tabs = [{}, { extParams: { activityIds: [7] } }].map((more, index) =>
    item("7", String(index), { searchType: 1, ...more }),
  );
  page.items.setData(tabs as never);
  for (const tab of page.planTabs) page.feedOf(tab);
  await vi.advanceTimersByTimeAsync(0);
  const asked = calls.map(([, data]) => (data as { data: { activityIds?: number[] } }).data.activityIds);
  expect(asked).toEqual([undefined, [7]]);
});

test("what the editors put among the plans comes anew with them", async () => {
  const { page, calls } = await openChannel({ hot: [{ planId: 1, expertId: "1" }] });
  page.items.setData([item("7", "推荐", { searchType: 9, insert: 1 })] as never);
  const feed = page.feedOf(page.planTabs[0]!);
  await vi.advanceTimersByTimeAsync(0);
  // The log runs from the opening of the channel, so a count of 1 also shows that the three
  // earlier tabs, which have no insert, asked for no sheets.
  const sheets = () => calls.filter(([path]) => path === "/plan/app-plan-list/list").length;
  expect(sheets()).toBe(1);
  await feed.plans.refresh();
  await vi.advanceTimersByTimeAsync(0);
  expect(sheets()).toBe(2);
});

test("the channels of hot experts follow their show rule, and the user's choice stays", async () => {
  const { page } = await openChannel({});
  const rules = Container.find(ShowRuleService);
  const channels = [1, 3, 5].map((id) => ({ id, name: String(id) }));
  page.items.setData([item("1", "", { list: [{ type: 6, param: { list: channels } }] })] as never);
  const shown = () => page.hotExpertChannels.map(({ id }) => id);
  // Without the rule only the first channel is shown.
  expect(shown()).toEqual([1]);
  await rules.change(ShowRuleKey.homeSubTabs, { isOn: true, content: '{"ids":[5,3]}' });
  // The rule's ids select but don't sort: [5,3] still gives the editors' order, 3 before 5.
  expect(shown()).toEqual([3, 5]);
  page.hotExpertTabs!.select(1);
  await rules.change(ShowRuleKey.homeSubTabs, { content: '{"ids":[5]}' });
  // Index 1 was channel 5. It is found again by its id, now at index 0, so the selection follows
  // the channel and not the position.
  expect([shown(), page.hotExpertTabs!.index]).toEqual([[5], 0]);
  await rules.change(ShowRuleKey.homeSubTabs, { content: "{}" });
  // Content without ids allows no channel, and then there is no tab controller either.
  expect([shown(), page.hotExpertTabs]).toEqual([[], null]);
});
