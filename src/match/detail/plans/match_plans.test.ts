/*
 * Plays the controllers behind the plans of a match against a backend whose replies each test
 * hands out one at a time, so the states between two replies can be checked as well. The first
 * tests follow which kind is shown and when its list is asked for again; the last one adds the
 * ranking and the distribution, which hang on the same refreshes.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { ShowRuleKey, ShowRuleService } from "../../../core/config/show_rules.ts";
import { enterAs } from "../../../core/testing/enter_as.ts";
import { slowBackend } from "../../../core/testing/fake_backend.ts";
import { Container } from "../../../kit/container.ts";
import { Emitter } from "../../../kit/emitter.ts";
import { openController } from "../../../kit/testing/open_controller.ts";
import { MatchHeadModel } from "../../../live/room/match_head.ts";
import type { LoadingState } from "../../../ui/page_states/loading_state.ts";
import { MatchAiController } from "../ai/match_ai_controller.ts";
import type { MatchDetailController } from "../match_detail_controller.ts";
import { MatchExpertRankTabController } from "./match_expert_rank_controller.ts";
import { MatchPlanController } from "./match_plan_controller.ts";

let { calls, answer } = slowBackend();

beforeEach(() => {
  // The waits of ten and thirty seconds below pass at once on this clock.
  vi.useFakeTimers();
  ({ calls, answer } = slowBackend());
});

/**
 * One object serves all tests, its emitter included. The cast lets it get by with the few fields
 * that these controllers read.
 */
const match = {
  sport: 1,
  matchId: 5,
  head: MatchHeadModel.fromJson({ baseInfo: { leagueId: 7 } }),
  countdownEnds: new Emitter(),
} as MatchDetailController;
/**
 * Without ids the total is 0, which the search for a substitute takes as a kind without plans.
 */
const page = (...planIds: number[]) => ({
  total: planIds.length,
  rows: planIds.map((planId) => ({ planId })),
});
const open = () => openController(new MatchPlanController(match));
/**
 * The state comes from stateOf and not from the list itself, because an empty list passes for
 * loading there while the first kind is still open.
 */
const shown = (plans: MatchPlanController) => [
  plans.kinds[plans.tabController.index]!.title,
  plans.stateOf(plans.selected),
  ...plans.selected.rows.map(({ planId }) => planId),
];

test("the first kind that has plans is shown, and until then nothing is said to be empty", async () => {
  const plans = open();
  await answer("matchPlan", page());
  expect(shown(plans)).toEqual(["热门", "loading"]);
  // Free is answered first, yet nothing is decided until union is in too, since union would go
  // before it.
  await answer("matchPlanFree", page(1));
  await answer("matchPlanUnion", page());
  expect(shown(plans)).toEqual(["免费", "loading"]);
  // The search asked for a single row and kept just the kind. Selecting that kind loads its list,
  // so the same path is answered a second time.
  await answer("matchPlanFree", page(1));
  expect(shown(plans)).toEqual(["免费", "success", 1]);
});

/** Each with what the user sees until the answer is there. */
const waysToAsk: [string, (plans: MatchPlanController) => unknown, LoadingState][] = [
  ["a pull", (plans) => plans.selected.refresher.refresh(), "failure"],
  ["a new try", (plans) => plans.retry(plans.selected), "loading"],
];

test.each(waysToAsk)("%s finds a kind that was first looked for in vain", async (_, ask, meanwhile) => {
  const plans = open();
  await answer("matchPlan", null);
  for (const type of ["matchPlanUnion", "matchPlanFree"]) await answer(type, null);
  expect(shown(plans)).toEqual(["热门", "failure"]);
  // Nobody asks during this time: the second round of answers is for requests that repeat by
  // themselves after a loss.
  await vi.advanceTimersByTimeAsync(10_000);
  await answer("matchPlan", page());
  for (const type of ["matchPlanUnion", "matchPlanFree"]) await answer(type, null);
  expect(shown(plans)).toEqual(["热门", "failure"]); // there may be plans of another kind
  void ask(plans);
  await answer("matchPlan", page());
  // Both ways start the search again, but a new try first clears the mark that it was lost. After
  // a pull that mark still stands, so the empty list goes on showing a failure.
  expect(shown(plans)).toEqual(["热门", meanwhile]);
  await answer("matchPlanUnion", page(1));
  await answer("matchPlanFree", page(1));
  // Both substitutes have plans now, and union stands first among them.
  expect(shown(plans)).toEqual(["合集", "loading"]);
});

test("a kind that the user taps meanwhile stays, and each reply reaches its own kind", async () => {
  const plans = open();
  // Place 5 is 连红 only while the VIP kind is listed; without it there are five kinds and the last
  // place is 4.
  plans.tabController.select(5);
  await answer("matchPlanUnion", page(1));
  await answer("matchPlanFree", page(1));
  await answer("matchPlan", page());
  // The tap has ended the choice, so neither the substitutes nor the empty hot list move the user
  // away.
  expect(shown(plans)).toEqual(["连红", "loading"]);
  await answer("matchPlanRed", page(3));
  expect(shown(plans)).toEqual(["连红", "success", 3]);
  plans.tabController.select(0);
  // With the choice over, an empty list is shown as empty and no longer as loading.
  expect(shown(plans)).toEqual(["热门", "empty"]);
});

test("the next user doesn't see what the last one has bought", async () => {
  const plans = open();
  await answer("matchPlan", page(1));
  enterAs("8");
  expect(shown(plans)).toEqual(["热门", "loading"]);
});

test("plans can't be bought once the match has begun, and are open when it is over, so they are asked for again", async () => {
  const plans = open();
  await answer("matchPlan", page(1));
  // This reloads the selected list directly; the wait further down goes through KeptCurrent, which
  // has to be told first that the list is seen.
  match.countdownEnds.emit();
  await answer("matchPlan", page(2));
  expect(shown(plans)).toEqual(["热门", "success", 2]);
  plans.current.setSeen(true);
  await vi.advanceTimersByTimeAsync(30_000);
  await answer("matchPlan", page(3));
  expect(shown(plans)).toEqual(["热门", "success", 3]);
});

test.each(waysToAsk)(
  "the ranking makes room for a distribution that comes late, and %s asks again for one that was lost",
  async (_, ask) => {
    const plans = open();
    const ai = openController(new MatchAiController(5));
    const section = openController(new MatchExpertRankTabController(match, ai, plans));
    await answer("leagueRank", null);
    await answer("matchAi", null);
    expect(section.hasContent).toBe(false);
    const rules = Container.find(ShowRuleService);
    await rules.change(ShowRuleKey.rankings, { isOn: true });

    // The section listens to the refreshes of the plans, so asking there brings back the ranking
    // and the distribution too.
    void ask(plans);
    // The 7 is the leagueId from the head of the match above.
    expect(calls.find(({ path }) => path.endsWith("leagueRank"))?.data).toMatchObject({ typeKey: 7 });
    await answer(
      "leagueRank",
      Array.from({ length: 8 }, (_, index) => ({ expertId: index })),
    );
    expect(section.experts).toHaveLength(5);
    // The rule is read whenever the experts are, so switching it hides the loaded ranking and
    // brings it back without another request.
    await rules.change(ShowRuleKey.rankings, { isOn: false });
    expect(section.hasContent).toBe(false);
    await rules.change(ShowRuleKey.rankings, { isOn: true });
    await answer("matchAi", [{ type: 9 }]);
    // Of the same eight experts five were shown before; the plan module that has now come leaves
    // room for three.
    expect(section.experts).toHaveLength(3);
  },
);
