/*
 * Holds the detail endpoints against the list endpoints: for the same match both must give the
 * same status, scores, corners and table places. Each test gets a new backend over a world whose
 * clock stands still, so nothing can change between two requests. The handlers are called
 * directly, by a caller who isn't logged in.
 */
import { beforeEach, expect, test } from "vitest";
import { Backend } from "../backend.ts";
import type { basketballDetail, basketballHead } from "../world/basketball_details.ts";
import type { footballHead, footballStatistics, footballTimeline } from "../world/football_details.ts";
import type { basketballRow, footballRow } from "../world/match_rows.ts";
import type { matchStandings } from "../world/match_standings.ts";
import { createWorld } from "../world/world.ts";
import { matchDetailEndpoints } from "./match_details.ts";
import { matchEndpoints } from "./matches.ts";

let backend: Backend;

beforeEach(() => {
  // Months count from 0, so this is 7 March 2026, 20:40 local time.
  const world = createWorld({ now: () => new Date(2026, 2, 7, 20, 40).getTime() });
  backend = new Backend({ world });
  matchEndpoints(backend);
  matchDetailEndpoints(backend);
});

/**
 * The handler runs synchronously, so a refusal is thrown right into the test, where toThrow can
 * catch it.
 */
const ask = <T>(path: string, data: unknown = {}) =>
  backend.endpoints.get(path)!(data, { userId: null, headers: {} }) as T;

test("the page of a football match tells the same as the lists", () => {
  const rows = ask<ReturnType<typeof footballRow>[]>("/match/app-fb-do/matchAll");
  for (const { id, status, homeScore90, homeScoreOt, homeCorner, majorEventList } of rows) {
    const head = ask<ReturnType<typeof footballHead>>("/match/app-match-do/info", id);
    // The list has the status as text and the score as a number, the head the other way round.
    // Without a score both sides are undefined.
    expect([head.baseInfo.status, head.homeScore]).toEqual([Number(status), homeScore90?.toString()]);

    const events = ask<ReturnType<typeof footballTimeline>>("/match/app-match-do/event", id);
    // Not every event belongs to a side, hence the check for isHome. Kinds 1, 7 and 8 are the ones
    // that count as goals.
    const goals = events.filter(
      (event) => "isHome" in event && event.isHome && [1, 7, 8].includes(event.kind),
    );
    // With 2 goals in homeScore90 and 1 in homeScoreOt the timeline needs 3; a match without
    // scores must have none.
    expect(goals).toHaveLength((homeScore90 ?? 0) + (homeScoreOt ?? 0));
    expect(events.length).toBeGreaterThanOrEqual(majorEventList.length);

    const { topDetail } = ask<ReturnType<typeof footballStatistics>>("/match/app-match-do/technic", id);
    expect(topDetail.find(({ kind }) => kind === 6)?.homeData).toBe(homeCorner?.toString());
  }
});

test("the page of a basketball match tells the same as the lists", () => {
  const rows = ask<ReturnType<typeof basketballRow>[]>("/basketball/app-bb-do/matchAll");
  for (const { id, statusId, homeScore } of rows) {
    const path = "/basketball/app-basketball-match-do";
    const head = ask<ReturnType<typeof basketballHead>>(`${path}/head`, { matchQxbId: id });
    expect([head.statusId, head.homeScore]).toEqual([statusId, homeScore]);
    const detail = ask<ReturnType<typeof basketballDetail>>(`${path}/detail`, { matchQxbId: id });
    expect(detail.appMatchScore?.homeScore).toBe(homeScore);
  }
  // No match has the id 0, so the lookup must refuse.
  expect(() => ask("/match/app-match-do/info", 0)).toThrow("比赛不存在");
});

test("the head of a match names the places that the tables show", () => {
  const rows = ask<ReturnType<typeof footballRow>[]>("/match/app-fb-do/matchAll");
  const { id } = rows.find(({ leagueName }) => leagueName === "英超")!;
  const { baseInfo } = ask<ReturnType<typeof footballHead>>("/match/app-match-do/info", id);
  const { standingList1: rowsOfLeague } = ask<ReturnType<typeof matchStandings>>("/data/app-do/standing", id);
  // The tag tells whose row it is, 1 for the home team and 2 for the guests. Ranks become text
  // because the head gives them as text.
  const placeOf = (side: number) =>
    rowsOfLeague!.find(({ type, tag }) => type === 1 && tag === side)!.rank.toString();
  expect([baseInfo.homeRanking, baseInfo.guestRanking]).toEqual([placeOf(1), placeOf(2)]);
});
