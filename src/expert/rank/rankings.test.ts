/*
 * Tests the ranking controllers against a backend that holds each request until the test answers
 * it. This lets a test look at the open requests, answer them in another order than they were
 * sent, or let them fail. Rankings are written as strings with one letter per expert, and what is
 * shown is read back in the same form.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { MatchSportsType } from "../../core/match_sports_type.ts";
import { Session } from "../../core/session.ts";
import { StorageService } from "../../core/storage/storage_service.ts";
import { enterAs } from "../../core/testing/enter_as.ts";
import { slowBackend } from "../../core/testing/fake_backend.ts";
import { openController } from "../../kit/testing/open_controller.ts";
import { Toasts } from "../../kit/toast.ts";
import "../../account/follow/expert_subscription.ts"; // loads on demand
import { ExpertRankController, LeagueExpertRankController } from "./expert_rank_controller.ts";
import { leagueRanking, rankKinds } from "./rank_kinds.ts";

const { football, basketball } = MatchSportsType;

/**
 * Made anew before each test, so open requests do not carry over.
 */
let backend: ReturnType<typeof slowBackend>;

beforeEach(async () => {
  vi.useFakeTimers();
  Object.assign(Session, { userId: "7", token: "t" });
  await StorageService.setBool("expertFollowSubscriptionPromptConsumed", true);
  // Replaces the toast, so answers that fail show no real message.
  vi.spyOn(Toasts, "show").mockReturnValue();
  backend = slowBackend();
});

/**
 * Without a second argument everybody is on sale. `ranked("abacde", "bd")` makes six rows, of
 * which only b and d have `isSale` 1.
 */
const ranked = (ids: string, onSale = ids) =>
  [...ids].map((expertId) => ({ expertId, isSale: Number(onSale.includes(expertId)) }));

/**
 * Gives the state, then the ids on the podium, then those in the list, such as "success", "aba",
 * "cde".
 */
const shownIn = ({ state, podium, rest }: ExpertRankController) => [
  state,
  ...[podium, rest].map((rows) => rows.map(({ expertId }) => expertId).join("")),
];

test("the first three stand on the podium, of those on sale unless one wants to see all; one may stand there twice", async () => {
  const ranking = openController(new ExpertRankController(rankKinds[1]!, basketball));
  expect(backend.calls.map(({ data }) => data)).toEqual([{ day: 0, sportsId: 2 }]);
  await backend.answer("hitRank", ranked("abacde", "bd"));
  // Four rows are not on sale, but a has two of them, so three experts are hidden. The state is
  // "empty" because b and d both fit on the podium.
  expect([...shownIn(ranking), ranking.hiddenCount]).toEqual(["empty", "bd", "", 3]);
  ranking.toggleOnSale();
  expect(shownIn(ranking)).toEqual(["success", "aba", "cde"]);
  // An answered request leaves `calls`, so an empty list shows that the switch filters the rows at
  // hand and asks for nothing.
  expect(backend.calls).toEqual([]);
});

test("the newest choice counts, and its failure is told from an empty ranking", async () => {
  const ranking = openController(new ExpertRankController(rankKinds[2]!, football));
  ranking.selectOption(ranking.kind.options[1]!);
  // Choosing the same option again sends nothing: the first load and two taps make two requests.
  ranking.selectOption(ranking.kind.options[1]!);
  expect(backend.calls.map(({ data }) => data)).toEqual([
    { planCnt: 5, sportsId: 1 },
    { planCnt: 7, sportsId: 1 },
  ]);
  const [first, second] = [ranked("abcd"), ranked("efgh")];
  // The older request is set aside so that the newer one is answered first. Its own answer then
  // comes late and must not replace "efgh".
  const [late] = backend.calls.splice(0, 1);
  await backend.answer("profitRank", second);
  backend.calls.push(late!);
  await backend.answer("profitRank", first);
  expect(shownIn(ranking)).toEqual(["success", "efg", "h"]);

  ranking.selectOption(ranking.kind.options[0]!);
  // A null answer stands for a failure. The rows of the option before are gone, not shown under
  // the new one.
  await backend.answer("profitRank", null);
  expect(shownIn(ranking)).toEqual(["failure", "", ""]);
});

test("leagues are asked for once, and the backend's own choice comes first", async () => {
  const ranking = openController(new ExpertRankController(leagueRanking, football));
  await backend.answer("leagues", [
    { id: 3, name: "英超" },
    { id: 4, name: "西甲", selected: true },
  ]);
  // League 4 is asked for although 3 stands before it, because 4 is marked as selected.
  expect(backend.calls.map(({ data }) => data)).toEqual([{ sportsId: 1, type: 1, typeKey: 4 }]);
  await backend.answer("leagueRank", ranked("abcd"));
  ranking.selectLeague(ranking.leagues[0]!);
  ranking.selectOption(ranking.kind.options[1]!);
  expect(backend.calls.at(-1)!.data).toEqual({ sportsId: 1, type: 2, typeKey: 3 });
  // The change of league and the change of option each left a request open; the loop runs once per
  // character and answers both.
  for (const _ of "12") await backend.answer("leagueRank", []);

  // With its league given, this controller asks for the ranking straight away and never for the
  // leagues.
  openController(new LeagueExpertRankController(basketball, 9));
  expect(backend.calls.map(({ data }) => data)).toEqual([{ sportsId: 2, type: 1, typeKey: 9 }]);
  await backend.answer("leagueRank", []);
});

test("a ranking goes with its user", async () => {
  const ranking = openController(new ExpertRankController(rankKinds[0]!, football));
  await backend.answer("redRank", ranked("abcad"));
  // The change of user loads the ranking again without a tap. When that fails, the rows of the
  // user before must not remain.
  enterAs("");
  await backend.answer("redRank", null);
  expect(shownIn(ranking)).toEqual(["failure", "", ""]);
});
