import { set } from "date-fns";
import { dateOf, dayOf, weekdayOf } from "./days.ts";
import { formatOf } from "./formats.ts";
import { basketballLeagues, isBig, type League } from "./leagues.ts";
import { remember } from "./remember.ts";

/** They begin in spring, and are called by one year; those of the others begin in late summer or autumn. */
const withinYear =
  "中超 中甲 日职联 日职乙 韩K联 巴甲 巴乙 阿甲 美职业 哥伦甲 智利甲 瑞超 挪超 新西联 NBL".split(" ");

const isWithinYear = ({ name }: League) => withinYear.includes(name);

/** As fans call the season that begins in a year. */
export const seasonName = (league: League, year: number): string =>
  isWithinYear(league) ? String(year) : `${year}-${String(year + 1).slice(-2)}`;

/**
 * The first day of the season that begins in a year. It fills the time until the next one, so that every league plays
 * whenever somebody looks. Leagues begin one after the other, so that they don't all rest together; where results decide
 * who plays on, all begin on one day, so that nothing of an earlier season has to be worked out.
 */
const firstDayOf = (league: League, year: number): number =>
  remember(firstDays, `${league.id} ${year}`, () => {
    const month = isWithinYear(league) ? 2 : basketballLeagues.includes(league) ? 9 : 7;
    const spread = isBig(league) ? 20 : 60;
    const later = formatOf(league).trees.length > 0 ? 0 : (league.id * 7) % spread;
    return dayOf(set(dateOf(0), { year, month, date: 1 + later }));
  });

const firstDays = new Map<string, number>();

const daysIn = (league: League, year: number) => firstDayOf(league, year + 1) - firstDayOf(league, year);

/** After its last step a season has a break as long as one more. */
const partsOf = (league: League) => formatOf(league).steps + 1;

/** The season that runs on a day, called by the year in which it begins, and its step. */
export function stepOn(league: League, day: number): { season: number; step: number } {
  const year = dateOf(day).getFullYear();
  const season = day < firstDayOf(league, year) ? year - 1 : year;
  const gone = day - firstDayOf(league, season) + 1;
  return { season, step: Math.ceil((gone * partsOf(league)) / daysIn(league, season)) - 1 };
}

/** The days of a step. */
export function daysOfStep(league: League, season: number, step: number): number[] {
  const startOf = (part: number) =>
    firstDayOf(league, season) + Math.floor((part * daysIn(league, season)) / partsOf(league));
  const first = startOf(step);
  return Array.from({ length: startOf(step + 1) - first }, (_, index) => first + index);
}

/**
 * The day of a match that stands at this share of its round. Who comes early in one round also comes early in the next, and
 * so has days to rest. In a round of a week or more, the big leagues play more at the weekend.
 */
export function leagueDay(league: League, days: number[], share: number): number {
  const isWeighed = isBig(league) && days.length >= 7;
  const weightOf = (day: number) => (isWeighed && weekdayOf(day) % 6 === 0 ? 3 : 2);
  const places = days.flatMap((day) => Array<number>(weightOf(day)).fill(day));
  return places[Math.floor(share * places.length)]!;
}

/** A day in the middle of the week, if both have a day to rest before and after their league matches. */
export function cupDay(days: number[], leagueDays: number[], index: number): number {
  const rest = (day: number) => Math.min(2, ...leagueDays.map((other) => Math.abs(other - day)));
  const [tuesday, wednesday, thursday] = [2, 3, 4];
  const wanted = [wednesday, tuesday, thursday][index % 3]!;
  const distance = (day: number) => Math.abs(weekdayOf(day) - wanted);
  return days.toSorted((a, b) => rest(b) - rest(a) || distance(a) - distance(b))[0]!;
}
