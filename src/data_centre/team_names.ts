import type { ScheduleMatchModel } from "./schedule_models.ts";

interface NamedSide {
  id: number;
  name: string;
}

const nobodyYet = ["", "待定", "待", "定", "未知"];
/** A place that one of several teams will take: "红星/蓝月", "第3场胜者", "A1". */
const openPlace = /[/／或]|胜者|败者|负者|^[A-Z]+\d+$|^[Tt][Bb][Dd]$/;

/** Whether the side of a match tells anything: a team, or the place from which it will come. */
const saysWho = ({ id, name }: NamedSide): boolean => id > 0 || !nobodyYet.includes(name.trim());

/** Whether the name is that of a team, and not of a place that a team will take. */
export function isTeamName(given: string): boolean {
  const name = given.trim();
  return !nobodyYet.includes(name) && !openPlace.test(name);
}

/** Counted in characters, so that none is cut in half; the last one may stand where "…" would. */
export function shortName(name: string, most: number): string {
  const characters = [...(name || "待定")];
  return characters.length > most + 1 ? `${characters.slice(0, most).join("")}…` : characters.join("");
}

const isRealTeam = ({ id, name }: NamedSide): boolean => id > 0 && isTeamName(name);

const homeOf = (match: ScheduleMatchModel): NamedSide => ({ id: match.homeId, name: match.homeName });
const guestOf = (match: ScheduleMatchModel): NamedSide => ({
  id: match.guestId,
  name: match.guestName,
});

export const namesTeam = ({ homeName, guestName }: ScheduleMatchModel): boolean =>
  isTeamName(homeName) || isTeamName(guestName);

/** Both teams are known, so that the match has a page. */
export const hasRealTeams = (match: ScheduleMatchModel): boolean =>
  match.homeId !== match.guestId && isRealTeam(homeOf(match)) && isRealTeam(guestOf(match));

/** Whether there is anything to show of the match. */
export const isShowable = (match: ScheduleMatchModel): boolean =>
  saysWho(homeOf(match)) ||
  saysWho(guestOf(match)) ||
  match.matchTime.trim() !== "" ||
  [
    match.status,
    match.homeScoreHalf,
    match.guestScoreHalf,
    match.homeScore90,
    match.guestScore90,
    match.homeScoreOt,
    match.guestScoreOt,
    match.homeScorePk,
    match.guestScorePk,
  ].some((value) => value !== null);
