/*
 * Turns the plays of a match into statistics: compared totals of both sides, a line for each
 * player, the leaders, and who is absent. The plays up to the asked minute are counted afresh into
 * one record per player of the rotation, and totals, lines and leaders all derive from these
 * records. A player is known by his place in the squad, which links plays, line-ups and records,
 * so a place must be taken before a squad is filtered. Absences are drawn from a seed of their own
 * and repeat on every call.
 */
import { type BasketballCourse, minutesIn, playedBy, type Side, sum } from "./basketball.ts";
import { lineupsBy, PlayKind, playsOf, rotation, starters } from "./basketball_plays.ts";
import { Dice } from "./dice.ts";
import { type Match, minutesOf, phaseOf, shareOf } from "./match.ts";
import { portraitOf } from "./pictures.ts";
import { type Player, squadOf } from "./squads.ts";

type BasketballMatch = Match<BasketballCourse>;

/**
 * Serves as the template that is copied for each player and as the line of those who have no
 * record, so it must stay all zeros. A member added here is also summed in the totals and appears
 * in the player lines.
 */
const counted = {
  points: 0,
  fieldGoalsScored: 0,
  fieldGoalsTotal: 0,
  threePointsScored: 0,
  threePointsTotal: 0,
  freeThrowsScored: 0,
  freeThrowsTotal: 0,
  offensiveRebounds: 0,
  defensiveRebounds: 0,
  assists: 0,
  steals: 0,
  blocks: 0,
  turnovers: 0,
  personalFouls: 0,
  /** By how much the team was better while he was on the court. */
  lead: 0,
};
type Counted = typeof counted;

/** What each player of a side has done by now: together they have made the side's points. */
function countsOf(match: BasketballMatch, side: Side, minutes: number): Counted[] {
  // Line-ups name places 0 to 9 only, a starter or the one 5 places behind him, so ten records are
  // enough.
  const counts = Array.from({ length: rotation }, () => ({ ...counted }));
  const lineups = lineupsBy(match, side);
  for (const { at, minute, kind, value, helper, rebound, ...play } of playsOf(match)) {
    // Stopping at the first later play relies on playsOf being sorted by time.
    if (at > minutes) break;
    // Comes before the split by kind because either side can take the ball after a miss; it is
    // offensive if the throwing side got it.
    if (rebound?.side === side) {
      counts[rebound.player]![rebound.side === play.side ? "offensiveRebounds" : "defensiveRebounds"]++;
    }
    const isOwn = play.side === side;
    const player = isOwn ? counts[play.player]! : undefined;
    // The helper's place is looked up in this side's records even if he belongs to the other side.
    // The result means something only after isOwn and the kind of play have been checked, as
    // below.
    const helped = helper === undefined ? undefined : counts[helper]!;
    if (kind === PlayKind.basket || kind === PlayKind.miss) {
      const isBasket = kind === PlayKind.basket;
      // Counts for the five on the court in that minute, whoever threw: a three adds 3 to each of
      // them, one by the opponents takes 3 away.
      if (isBasket) for (const place of lineups[minute]!) counts[place]!.lead += isOwn ? value : -value;
      if (player) countThrow(player, value, isBasket);
      if (!helped) continue;
      // A free throw follows a foul of the others, who also block.
      if (isOwn && isBasket && value > 1) helped.assists++;
      if (!isOwn && isBasket && value === 1) helped.personalFouls++;
      if (!isOwn && !isBasket) helped.blocks++;
    } else if (kind === PlayKind.steal) {
      // A steal belongs to the thief's side. Seen from the other side, the helper is the one who
      // lost the ball, so one play yields a steal here and a turnover there.
      if (player) player.steals++;
      else helped!.turnovers++;
    } else if (player) player[kind === PlayKind.foul ? "personalFouls" : "turnovers"]++;
  }
  return counts;
}

/**
 * A made three adds 3 points and raises both the field goals and the threes, scored and tried; a
 * free throw touches neither of these.
 */
function countThrow(player: Counted, value: number, isBasket: boolean): void {
  const made = Number(isBasket);
  player.points += made * value;
  if (value === 1) {
    player.freeThrowsTotal++;
    player.freeThrowsScored += made;
    return;
  }
  player.fieldGoalsTotal++;
  player.fieldGoalsScored += made;
  if (value === 2) return;
  player.threePointsTotal++;
  player.threePointsScored += made;
}

/**
 * Without a try the share is 0 rather than NaN; 7 of 15 give 47.
 */
const percentOf = (made: number, tried: number) => (tried === 0 ? 0 : Math.round((made / tried) * 100));

/** The statistics that are compared: how a side's one follows from what its players did. */
const compared: [name: string, value: (total: Counted) => number, unit?: string][] = [
  ["篮板", (total) => total.offensiveRebounds + total.defensiveRebounds],
  ["助攻", (total) => total.assists],
  ["抢断", (total) => total.steals],
  ["盖帽", (total) => total.blocks],
  ["失误", (total) => total.turnovers],
  ["犯规", (total) => total.personalFouls],
  ["投篮命中率", (total) => percentOf(total.fieldGoalsScored, total.fieldGoalsTotal), "%"],
  ["三分命中率", (total) => percentOf(total.threePointsScored, total.threePointsTotal), "%"],
  ["罚球命中率", (total) => percentOf(total.freeThrowsScored, total.freeThrowsTotal), "%"],
];

/** The statistics of both sides; none before the start. */
export function comparedStatistics(match: BasketballMatch, now: number) {
  const minutes = minutesOf(match, now);
  if (minutes < 0) return [];
  const totalOf = (side: Side) =>
    countsOf(match, side, minutes).reduce((total, player) => {
      // With no initial value, reduce adds everything onto the first player's record. That is
      // harmless because countsOf builds new records on each call.
      for (const member of Object.keys(total) as (keyof Counted)[]) total[member] += player[member];
      return total;
    });
  const [home, away] = [totalOf("home"), totalOf("away")];
  // Percentages come from the summed throws, not from an average of the players. The Vis members
  // carry the unit: 47 and 47%.
  return compared.map(([name, value, unit = ""]) => ({
    name,
    home: String(value(home)),
    homeVis: value(home) + unit,
    away: String(value(away)),
    awayVis: value(away) + unit,
  }));
}

const shirt = (player: Player) => ({
  playerId: player.id,
  playerName: player.name,
  shirtNumber: player.number,
});

/** One line for each player of a side who could play. */
export function playerLines(match: BasketballMatch, now: number, side: Side) {
  const minutes = minutesOf(match, now);
  if (minutes < 0) return [];
  const begun = minutesBegun(match.course, minutes);
  const lineups = lineupsBy(match, side).slice(0, begun);
  const counts = countsOf(match, side, minutes);
  // The filter below compares by identity, so squadOf has to return the same player objects in
  // both calls.
  const absent = absentFrom(match, side).map(({ player }) => player);
  const isInPlay = phaseOf(match, now) === "inPlay";
  return squadOf(match[side])
    .map((player, place) => ({ player, place }))
    .filter(({ player }) => !absent.includes(player))
    .map(({ player, place }) => {
      // Places from 10 on have no record and get the zeros. The lead is taken out here because it
      // leaves as bpm, with its sign.
      const { lead, ...count } = counts[place] ?? counted;
      // In first and played, 0 means yes and 1 means no: a starter, and someone on the court in
      // the running minute. After the match played is 1 for everybody.
      return {
        matchId: match.id,
        teamType: side === "home" ? 1 : 2,
        ...shirt(player),
        ...count,
        rebounds: count.offensiveRebounds + count.defensiveRebounds,
        minutesPlayed: String(lineups.filter((lineup) => lineup.includes(place)).length),
        first: place < starters ? 0 : 1,
        played: isInPlay && lineups.at(-1)!.includes(place) ? 0 : 1,
        bpm: signed(lead),
      };
    });
}

/** The minutes of play up to now, with the one that runs. */
function minutesBegun(course: BasketballCourse, minutes: number): number {
  const periods = playedBy(course, minutes);
  const whole = sum(periods.map((period) => minutesIn(course, period)));
  const played = sum(periods.map((period) => shareOf(period, minutes) * minutesIn(course, period)));
  // Three minutes into a 12-minute quarter the fourth is running, so 3 + 1 = 4. Once the quarter
  // is played out, 12 + 1 is capped at 12.
  return Math.min(whole, Math.floor(played) + 1);
}

const signed = (value: number) => (value > 0 ? `+${value}` : String(value));

/** The best of both sides; nothing before the start. */
export function keyPlayers(match: BasketballMatch, now: number) {
  if (minutesOf(match, now) < 0) return undefined;
  const leadersOf = (side: Side) => {
    const lines = playerLines(match, now, side);
    const leader = (member: "points" | "rebounds" | "assists") => {
      // A tie stays with the earlier place in the squad, so at the start, with zeros throughout,
      // the first player leads. The list can't be empty, since the rotation is never absent.
      const best = lines.reduce((first, line) => (line[member] > first[member] ? line : first));
      const { playerId, playerName, shirtNumber, points, rebounds, assists, teamType } = best;
      const logo = portraitOf(squadOf(match[side]).find(({ id }) => id === playerId)!);
      return { playerId, playerName, shirtNumber, points, rebounds, assists, teamType, logo };
    };
    return { points: leader("points"), rebounds: leader("rebounds"), assists: leader("assists") };
  };
  return { homePlayerInfo: leadersOf("home"), awayPlayerInfo: leadersOf("away") };
}

const absences = [
  { type: 2, reason: "脚踝扭伤" },
  { type: 2, reason: "膝盖不适" },
  { type: 2, reason: "背部肌肉拉伤" },
  { type: 1, reason: "禁赛一场" },
];

/** Only those who hardly play are ever missing. */
export function absentFrom(match: BasketballMatch, side: Side) {
  // The fixed seed makes the player lines and the injury list agree on who is missing. Draws
  // follow the squad's order, first who is out and then why, so another draw in between would
  // change the outcome.
  const dice = new Dice(match.id, side, "absent");
  return squadOf(match[side])
    .slice(rotation)
    .filter(() => dice.chance(0.5))
    .map((player) => ({ player, ...dice.pick(absences) }));
}

export function basketballInjuries(match: BasketballMatch) {
  const members = (side: Side) =>
    absentFrom(match, side).map(({ player, type, reason }) => ({
      ...shirt(player),
      position: player.position,
      type,
      reason,
    }));
  return { homeTeamInfo: members("home"), awayTeamInfo: members("away") };
}
