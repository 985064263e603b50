/*
 * Turns the loose settings of a page section into typed sources for its matches, live rooms and
 * feed lists. The readers check the parts they can't do without and give null when one is missing,
 * while optional values fall back to defaults. Feed tabs are read one by one, so a bad one drops
 * out without taking the others along.
 */
import { looseInt } from "../../core/json/loose_values.ts";
import { isJsonMap } from "../../core/json/schema.ts";
import { intOr, intsOf, intWithin, mapOf, trimmedText } from "../editor_values.ts";

type Settings = Record<string, unknown>;

/** Where the matches of a section come from. */
export interface HomeMatchSource {
  sportsId: number;
  leagueIds: readonly number[];
  showStatus: readonly number[];
  limit: number;
  /** The league behind "more", and what of it is shown. */
  moreTarget: { leagueId: number; tab: string } | null;
}

/** Where the live rooms of a section come from. */
export interface HomeLiveSource {
  sportsId: number;
  /** How the backend orders them. */
  type: number;
  leagueIds: readonly number[];
  limit: number;
}

/** One list of the feed. */
export type SearchFeedRequest =
  { type: "news" } | { type: "plan"; searchType: number; sportsId: number; leagueId: number | null };

export interface NewsTabsConfig {
  tabs: readonly SearchFeedRequest[];
  defaultTab: SearchFeedRequest["type"];
  pageSize: number;
}

const notCalledOff = [1, 2, 3, 4, 5, 6];

// Each gives null for settings that can't be used: the section is left out then.

export function readMatchSource(given: Settings): HomeMatchSource | null {
  const leagueIds = intsOf(given.leagueIds);
  const target = mapOf(given.moreTarget);
  const leagueId = looseInt.fromJson(target.leagueId);
  // Matches need at least one league. For the status list the mere presence of show_status counts:
  // if it is there, what can be read of it is used, even when that is nothing, and the default
  // serves only when the key is absent.
  return leagueIds.length === 0
    ? null
    : {
        sportsId: intOr(1, given.sportsId),
        leagueIds,
        showStatus: "show_status" in given ? intsOf(given.show_status) : notCalledOff,
        limit: intWithin(1, 3, 3, given.limit),
        moreTarget: leagueId === null ? null : { leagueId, tab: trimmedText(target.tab) || "schedule" },
      };
}

export function readLiveSource(given: Settings): HomeLiveSource | null {
  const { leagueIds = null } = given;
  // A single value is accepted in place of a list: 7 is read as [7]. If that one value can't be
  // read, the source is refused, because an empty list would stand for all leagues.
  const isOne = leagueIds !== null && !Array.isArray(leagueIds);
  const leagues = intsOf(isOne ? [leagueIds] : leagueIds);
  return isOne && leagues.length === 0
    ? null
    : {
        sportsId: intOr(1, given.sportsId),
        type: intOr(0, given.type),
        leagueIds: leagues,
        limit: intWithin(1, 20, 4, given.limit),
      };
}

/**
 * No leagues at all, or a 0 among them, covers every league.
 */
export const coversLeague = ({ leagueIds }: HomeLiveSource, leagueId: number): boolean =>
  leagueIds.length === 0 || leagueIds.includes(0) || leagueIds.includes(leagueId);

export function readFeed(given: Settings): NewsTabsConfig | null {
  const tabs = (Array.isArray(given.tabs) ? given.tabs : []).flatMap((tab) => readFeedTab(tab) ?? []);
  const [first] = tabs;
  const wanted = trimmedText(given.defaultTab);
  // The default must be the type of a tab that was kept. With tabs news and plan, "plan" is taken
  // as it is, while an unknown or missing wish gives "news", the first.
  return first
    ? {
        tabs,
        defaultTab: (tabs.find(({ type }) => type === wanted) ?? first).type,
        pageSize: intWithin(1, 50, 20, given.pageSize),
      }
    : null;
}

function readFeedTab(given: unknown): SearchFeedRequest | null {
  if (!isJsonMap(given)) return null;
  const type = trimmedText(given.type);
  if (type === "news") return { type };
  const leagueId = looseInt.fromJson(given.leagueId);
  // A league that is absent or null is fine and leaves the plans unlimited. One that is given but
  // unreadable drops the tab, which would otherwise show plans of all leagues.
  const hasWrongLeague = leagueId === null && (given.leagueId ?? null) !== null;
  if (type !== "plan" || hasWrongLeague) return null;
  return { type, searchType: intOr(15, given.searchType), sportsId: intOr(1, given.sportsId), leagueId };
}

/** What the backend is asked for. */
export const planQuery = ({ searchType, sportsId, leagueId }: SearchFeedRequest & { type: "plan" }) => ({
  searchType,
  sportsId,
  ...(leagueId !== null && leagueId > 0 && { leagueId }),
});
