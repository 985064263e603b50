import { bool, decimal, emptyIfUnreadable, record } from "../../core/json/schema.ts";
import { StorageService } from "../../core/storage/storage_service.ts";
import type { PopUp, SnoozeRule } from "./pop_ups.ts";

const historyKey = "commonDialogHistory";

/** When a pop-up was last closed, and the interval that counted then; all times in seconds. */
const Showing = record({
  duration: decimal,
  showTime: decimal,
  /** The user has chosen the interval. */
  isCustom: bool,
});

const nowInSeconds = () => Math.floor(Date.now() / 1_000);

const readHistory = () => StorageService.readJsonMap(historyKey) ?? {};

/** Whether its interval is over. One without an interval comes once. */
export function isDue({ id, duration }: PopUp): boolean {
  const last = emptyIfUnreadable(Showing).fromJson(readHistory()[id]);
  if (last.showTime === 0) return true;
  const interval = last.isCustom ? Math.max(last.duration, duration) : duration;
  return interval >= 1 && nowInSeconds() - last.showTime > interval;
}

/** `snooze` is the choice that the user has ticked. */
export async function rememberShown(popUps: readonly PopUp[], snooze: SnoozeRule | null): Promise<void> {
  const showings = popUps.map(({ id, duration }) => [
    id,
    { duration: snooze?.duration ?? duration, showTime: nowInSeconds(), isCustom: snooze !== null },
  ]);
  await StorageService.writeJson(historyKey, { ...readHistory(), ...Object.fromEntries(showings) });
}
