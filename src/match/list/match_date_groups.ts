import { isToday } from "date-fns";
import { tryParseDateTime } from "../../core/date_time.ts";
import { DateTextFormatter } from "../../ui/format/date_text.ts";
import type { ListedMatch } from "./match_models.ts";

/** The matches of one day. */
export interface MatchDateGroup {
  /** "yyyy-MM-dd"; stays the same when "今天" has become yesterday. */
  day: string;
  label: string;
  matches: ListedMatch[];
}

/** "今天 周六" or "03/08 周日"; "--" when the time can't be read. */
function matchDateLabel(time: string): string {
  const date = tryParseDateTime(time);
  if (!date) return "--";
  return `${isToday(date) ? "今天" : DateTextFormatter.monthDay(date)} ${DateTextFormatter.weekday(date)}`;
}

/** The days in the order in which they first occur. */
export function groupByDay(matches: readonly ListedMatch[]): MatchDateGroup[] {
  const groups = new Map<string, MatchDateGroup>();
  const labels = new Map<string, string>(); // reading every time would take longer than drawing the list
  for (const match of matches) {
    const day = match.matchTime.slice(0, "yyyy-MM-dd".length);
    const label = labels.get(day) ?? matchDateLabel(day);
    labels.set(day, label);
    const group = groups.get(label);
    if (group) group.matches.push(match);
    else groups.set(label, { day, label, matches: [match] });
  }
  return [...groups.values()];
}
