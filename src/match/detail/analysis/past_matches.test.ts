/*
 * Pins down how past matches are filtered, summed up and labelled. Small matches are built from
 * only the fields a case needs, so absent fields also exercise the handling of missing data. Team
 * 1 is mostly the one in focus and appears both as host and as guest, which shows that scores and
 * prices are turned to its side.
 */
import { expect, test } from "vitest";
import { AnalysisMatchModel } from "./analysis_models.ts";
import {
  filterPastMatches,
  goalsLabel,
  handicapLabel,
  type MatchDataVSViewType,
  matchResultLabel,
  type PastMatchFilter,
  summaryOf,
} from "./past_matches.ts";

const ahead = { homeId: 1, guestId: 2, leagueId: 9 };

/**
 * Fields in `json` are spread last, so they would win over the two ids.
 */
const match = (homeId: number, guestId: number, json: object = {}) =>
  AnalysisMatchModel.fromJson({ homeId, guestId, ...json });

// Each row gives the section's kind, the filter settings that differ from the defaults, and the
// indices of the matches that should remain, in their original order.
test.each<[MatchDataVSViewType, Partial<PastMatchFilter>, number[]]>([
  ["all", { sameHomeAway: true }, [0]],
  ["home", { sameHomeAway: true }, [0, 2]],
  ["guest", { sameHomeAway: true }, [0, 3]],
  ["home", { sameLeague: true }, [1, 2]],
  ["home", { sameHomeAway: true, sameLeague: true }, [2]],
  ["all", { sameLeague: true, window: 1 }, [1]],
  ["all", { window: 3 }, [0, 1, 2]],
])("the matches of %s with %j", (kind, filter, expected) => {
  // Only index 0 has both teams in their coming places; index 2 keeps just team 1 at home, index 3
  // just team 2 away. Indices 1 and 2 are of the coming league.
  const matches = [match(1, 2), match(2, 1, { leagueId: 9 }), match(1, 5, { leagueId: 9 }), match(6, 2)];
  // A window of 10 exceeds the four matches, so it cuts nothing unless a case sets its own.
  const all = { sameHomeAway: false, sameLeague: false, window: 10 };
  const shown = filterPastMatches(matches, kind, ahead, { ...all, ...filter });
  // `indexOf` compares by identity, which works because filtering hands back the same objects.
  expect(shown.map((one) => matches.indexOf(one))).toEqual(expected);
});

// Scored is 3 + 2 + 0 and conceded 1 + 0 + 1, a missing score counting as 0. The fourth match has
// no outcome but still counts in the results: 2 of 4 is 50. The handicap code 2 falls outside won,
// drawn and lost, so that rate is 1 of 2.
test("what the matches come to, for a team that played at home and away", () => {
  const matches = [
    match(1, 2, { homeScore: 3, guestScore: 1, win: 3, ah1Win: 3, ah2Win: 0, sb1Win: 3 }),
    match(2, 1, { homeScore: 0, guestScore: 2, win: 3, ah1Win: 1, ah2Win: 0, sb1Win: 0 }),
    match(2, 1, { homeScore: 1, win: 0, ah1Win: 2 }),
    match(1, 2),
  ];
  expect(summaryOf(matches, 1, "first")).toEqual({
    scored: 5,
    conceded: 2,
    results: { won: 2, drawn: 0, lost: 1, rate: 50 },
    handicaps: { won: 1, drawn: 1, lost: 0, rate: 50 },
    totals: { won: 1, drawn: 0, lost: 1, rate: 50 },
  });
  expect(summaryOf(matches, 1, "last").handicaps).toEqual({ won: 0, drawn: 0, lost: 2, rate: 0 });
  // Two wins of three are 66.67, which is rounded up.
  expect(summaryOf(matches.slice(0, 3), 1, "last").results.rate).toBe(67);
  expect(summaryOf([], 1, "last").results.rate).toBe(0);
});

test("under an outcome stands what was offered on it, as the team in focus saw it", () => {
  const odds = {
    ...{ odds1W: 1.5, odds1D: 3.4, odds1L: "6.1", odds1Win: 3, ah1: "-0.5", ah1Win: 0, sb1: 2.5, sb1Win: 1 },
    ...{ odds2W: "1.4", odds2L: "7" },
  };
  // Team 1 is the guest here and won, so its price is the one for a home defeat, 6.1; seen from
  // team 2 the same code 3 picks the home price.
  const won = match(2, 1, { win: 3, ...odds });
  expect(matchResultLabel(won, 1, "first")).toMatchObject({ label: "胜", value: "6.1" });
  expect(matchResultLabel(won, 2, "last")).toMatchObject({ label: "胜", value: "1.4" });
  expect(matchResultLabel(match(1, 2, { win: 0, ...odds }), 1, "last").value).toBe("7");
  expect(matchResultLabel(match(1, 2, { win: 1, ...odds }), 1, "last").value).toBe("--");
  // Without a first-odds outcome the price is withheld, even though the match itself has a result.
  expect(matchResultLabel({ ...won, odds1Win: null }, 1, "first").value).toBe("--");
  expect(matchResultLabel({ ...won, win: 2 }, 1, "first")).toMatchObject({ label: "", value: "--" });
  expect(handicapLabel(won, "first")).toMatchObject({ label: "输", value: "-0.5" });
  expect(goalsLabel(won, "first")).toMatchObject({ label: "走", value: "2.5" });
  expect(goalsLabel(won, "last")).toMatchObject({ label: "", value: "--" });
});
