/*
 * Tests the line-up from the reply to what the tab shows. The first tests cover how starters are
 * laid out in rows, how unreadable members fall back one by one, and which events count as a
 * player's marks. The last one runs a real controller against a backend whose replies are given by
 * hand, and follows the session through several loads.
 */
import { expect, test, vi } from "vitest";
import { slowBackend } from "../../../core/testing/fake_backend.ts";
import { Container } from "../../../kit/container.ts";
import { openController } from "../../../kit/testing/open_controller.ts";
import { MatchFollowService } from "../../list/match_follow_service.ts";
import { FootballEventModel } from "../live/football_live_models.ts";
import { MatchDetailController } from "../match_detail_controller.ts";
import { FootballLineupController } from "./football_lineup_controller.ts";
import { FootballLineupReplyModel } from "./lineup_models.ts";
import { averageAgeText, formationRows, formationText, worthText } from "./lineup_texts.ts";
import { marksOf } from "./player_marks.ts";

/**
 * Ids count up from 0, so they also tell each player's place in the list.
 */
const players = (count: number) =>
  Array.from({ length: count }, (_, id) => ({ playerId: id, nameCn: `${id}` }));
const homeOf = (json: object) => FootballLineupReplyModel.fromJson(json).current.home;

// A formation is used when its digits add up to 10 and there are 11 players: 4231 does, 441 makes
// only 9. The hyphens of "4-4-2" count as 0 and make no row.
test.each([
  ["4231", 11, [1, 4, 2, 3, 1]],
  ["41212", 11, [1, 4, 1, 2, 1, 2]],
  ["", 11, [1, 4, 4, 2]],
  ["4-4-2", 11, [1, 4, 4, 2]],
  ["441", 11, []],
  ["442", 10, []],
])("a formation of %j with %i players", (homeArray, count, sizes) => {
  const rows = formationRows(homeOf({ homeArray, homeLineup: players(count) }));
  expect(rows.map((row) => row.length)).toEqual(sizes);
  // Ids in unbroken order show that nobody is skipped, repeated or moved between rows.
  expect(rows.flat().map(({ playerId }) => Number(playerId))).toEqual(rows.flat().map((_, index) => index));
});

test("a part of the reply that can't be read leaves the others as they are", () => {
  // The age falls back to 0, which is shown as no text, and the substitutes to an empty list,
  // since an object stands where a list is expected.
  const home = homeOf({
    homeArray: "4231",
    homeAverageAge: "old",
    homeSumWorth: "12.50",
    homeLineup: players(11),
    homeBackup: { 0: "nobody" },
    homeName: 7,
  });
  expect(home).toMatchObject({ averageAge: 0, bench: [], suspended: [] });
  expect(home.starters).toHaveLength(11);
  expect([formationText(home), averageAgeText(home), worthText(home)]).toEqual([
    "4-2-3-1",
    "",
    "身价12.5万英镑",
  ]);
});

test("what a player did: the first card, the first goal, and his first change", () => {
  const event = (kind: number, playerId: string, playerId2 = "", eventTime = "") =>
    FootballEventModel.create({ kind, playerId, playerId2, eventTime });
  // Player 8 comes on in the first event, which becomes his change and is kept out of his other
  // marks. The later change at 80 is passed over, and the card is 3 and the goal 8 because they
  // stand before 9 and 1.
  const events = [
    event(11, "8", "7", "60"),
    event(21, "8"),
    event(3, "8", "", "70"),
    event(9, "8"),
    event(8, "8"),
    event(1, "8"),
    event(11, "9", "8", "80"),
  ];
  expect(marksOf("8", events)).toEqual({
    first: 21,
    card: 3,
    goal: 8,
    change: { kind: 1101, minute: "60" },
  });
  expect(marksOf("7", events).change).toEqual({ kind: 1102, minute: "60" });
  // Only the first substitution is taken as the change, so the second may still count as the first
  // thing he did.
  expect(marksOf("9", [event(11, "9"), event(11, "9")])).toMatchObject({ first: 11 });
  // An empty id matches nobody, not even an event whose id is empty too.
  expect(marksOf("", [event(1, "")])).toEqual({});
});

test("the previous line-up stands in until this match's is out, without this match's events", async () => {
  vi.useFakeTimers();
  Container.put(MatchFollowService, new MatchFollowService());
  const { answer } = slowBackend();
  const match = openController(new MatchDetailController({ id: 5, sportsId: 1 }));
  const tab = openController(new FootballLineupController(match));
  const previous = { homeLineup: players(11), homeArray: "433" };
  const reply = async (json: object) => {
    // Not awaited, because the two requests are answered only in the lines that follow.
    void tab.load();
    await answer("event", [{ kind: 1, playerId: 3 }]);
    await answer("lineup", json);
  };
  // These answer the requests made on opening. With neither line-up out, the session stays on this
  // match.
  await answer("event", []);
  await answer("lineup", null);
  expect(tab.session).toBe("current");

  // Only the previous match has eleven starters, so it stands in, and the event that was answered
  // is held back.
  await reply({ prevMessage: previous });
  expect([tab.session, tab.shown?.home.formation, tab.events.length]).toEqual(["prev", "433", 0]);

  // Once this match's own line-up is out, the session goes back to it without the user's doing,
  // and its event appears.
  await reply({ ...previous, homeArray: "442", prevMessage: previous });
  expect([tab.session, tab.shown?.home.formation, tab.events.length]).toEqual(["current", "442", 1]);

  // A choice outlasts the next load, even though this match's line-up is out.
  tab.selectSession("prev");
  await reply({ ...previous, prevMessage: previous });
  expect(tab.session).toBe("prev");
});
