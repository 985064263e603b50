/*
 * Keeps what each user follows in sets, one set per kind, and answers the endpoints that read and
 * change them. followsOf hands out a user's sets, and the handlers change these in place, so the
 * next request sees the change without a separate save. Handlers that need a user go through
 * followedBy, while the two that also serve strangers take backend.userOf and cope with null. The
 * reply lists are built by walking the leagues or experts and testing membership, so they keep
 * that order and not the order of following.
 */
import type { Backend, Caller } from "../backend.ts";
import { type PageQuery, pageOf } from "../paging.ts";
import { type User, userPart } from "../users.ts";
import { matchIdOn } from "../world/calendar.ts";
import { dayOf } from "../world/days.ts";
import { experts } from "../world/experts.ts";
import { footballLeagues, type Team, teamsOf } from "../world/leagues.ts";
import { logoOf, portraitOf } from "../world/pictures.ts";

/** What a user follows; matches by the code of their sport. */
export const followsOf = userPart("follows", ({ isRegular }) => {
  const today = dayOf(Date.now());
  // Regular users start with samples and others with empty sets. Each call makes a new Set, so no
  // two users share one.
  const some = <T>(values: T[]) => new Set(isRegular ? values : []);
  return {
    matches: {
      1: some([matchIdOn(today, 3), matchIdOn(today, 8), matchIdOn(today + 1, 5)]),
      2: some([matchIdOn(today, 3002)]),
    },
    teams: some([1, 6].map((leagueId) => footballLeagues[leagueId - 1]!.teams[1]!.id)),
    experts: some(experts.filter((_, index) => index % 9 === 0).map(({ id }) => id)),
  };
});

/** A stranger follows nobody. */
export const isFollowing = (user: User | null, expertId: string): boolean =>
  user !== null && followsOf(user).experts.has(expertId);

interface Change {
  /** 1 follows, 2 unfollows. */
  addOrDel: 1 | 2;
  /**
   * Ids of matches or of teams, depending on the endpoint.
   */
  list: number[];
}

export function followEndpoints(backend: Backend): void {
  const followedBy = (caller: Caller) => followsOf(backend.member(caller));

  backend.on("/user/usr-do/matchFocusList", ({ type }: { type: 1 | 2 }, caller) => ({
    list: [...followedBy(caller).matches[type]],
  }));
  // Taking type out leaves just the part that apply reads; type picks the set of that sport.
  backend.on("/user/usr-do/matchFocusUpdate", ({ type, ...change }: Change & { type: 1 | 2 }, caller) =>
    apply(change, followedBy(caller).matches[type]),
  );

  backend.on("/data/app-do/teamForSelect", (_, caller) => {
    const user = backend.userOf(caller);
    // A stranger gets an empty set, so each focus and focusCnt in the reply is 0.
    const teams = user ? followsOf(user).teams : new Set<number>();
    return footballLeagues
      .filter(({ level1, cup }) => level1 && !cup)
      .map((league) => ({
        leagueId: league.id,
        leagueName: league.name,
        focusCnt: league.teams.filter(({ id }) => teams.has(id)).length,
        teamList: league.teams.map((team) => teamEntry(team, teams)),
      }));
  });
  backend.on("/user/usr-team-focus-do/myTeamFocusList", (_, caller) => {
    const { teams } = followedBy(caller);
    return teamsOf(footballLeagues)
      .filter(({ id }) => teams.has(id))
      .map((team) => teamEntry(team, teams));
  });
  backend.on("/user/usr-team-focus-do/teamFocusUpdate", (change: Change, caller) =>
    apply(change, followedBy(caller).teams),
  );

  backend.on("/user/app-user-focus/add", ({ idList }: { idList: string[] }, caller) => {
    const followed = followedBy(caller).experts;
    for (const id of idList) followed.add(id);
  });
  backend.on("/user/app-user-focus/unbind", ({ expertId }: { expertId: string }, caller) => {
    followedBy(caller).experts.delete(expertId);
  });
  backend.on("/plan/app-expert-do/expertSuggest", (_, caller) => {
    const user = backend.userOf(caller);
    // The limit comes after the filter, so experts already followed don't use up any of the 17
    // places.
    return experts
      .filter(({ id, isNew }) => !isFollowing(user, id) && !isNew)
      .slice(0, 17)
      .map((expert) => ({ id: expert.id, name: expert.name, logo: portraitOf(expert), tag: expert.style }));
  });
  backend.on("/plan/app-expert-do/my", (page: PageQuery, caller) => {
    const followed = followedBy(caller).experts;
    const rows = experts
      .filter(({ id }) => followed.has(id))
      .map((expert) => ({ id: expert.id, name: expert.name, logo: portraitOf(expert), focus: 1 }));
    // The total counts the followed experts before paging, so it stays the same on each page.
    return { total: rows.length, rows: pageOf(rows, page) };
  });
}

/**
 * Changes the set it is given. Repeats are harmless: adding an id twice keeps one, and deleting an
 * absent id does nothing.
 */
function apply({ addOrDel, list }: Change, followed: Set<number>): void {
  for (const id of list) {
    if (addOrDel === 1) followed.add(id);
    else followed.delete(id);
  }
}

const teamEntry = (team: Team, followed: Set<number>) => ({
  id: team.id,
  nameChsShort: team.name,
  logo: logoOf(team),
  leagueId: team.league.id,
  leagueName: team.league.name,
  sportsId: 1,
  focus: Number(followed.has(team.id)),
});
