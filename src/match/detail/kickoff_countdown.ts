import { tryParseDateTime } from "../../core/date_time.ts";
import { clockDigits } from "../../ui/format/clock_digits.ts";

/** What a count-down shows that has come to its end. */
export const countdownOver = "00:00:00";

const secondMs = 1000;
const dayMs = 24 * 3600 * secondMs;

/** What is left until a match starts: "2天", or "05:07:09" on the last day. */
export function formatKickoffCountdown(kickoff: string): string {
  const left = (tryParseDateTime(kickoff)?.getTime() ?? 0) - Date.now();
  if (left < secondMs) return countdownOver;
  if (left >= dayMs) return `${Math.trunc(left / dayMs)}天`;
  return clockDigits(left / secondMs).join(":");
}
