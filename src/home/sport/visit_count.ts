import { parseIntOrZero } from "../../core/json/schema.ts";
import { StorageService } from "../../core/storage/storage_service.ts";
import type { VisitRule } from "./sport_channel_config.ts";

/**
 * Counts a visit of a channel. Gives the place of the tab that it opens with now: after enough visits in a row that is the
 * one which the editors want to be seen.
 */
export function tabAfterVisit(
  name: `${"plan" | "expert"}Show`,
  sportsId: number,
  rule: VisitRule | undefined,
  tabs: readonly { name: string }[],
): number | null {
  const target = rule ? tabs.findIndex((tab) => tab.name === rule.show) : -1;
  if (!rule || target < 0) return null;
  const [countKey, timeKey] = [`${name}Count_${sportsId}`, `${name}Time_${sportsId}`];
  const read = (key: string) => parseIntOrZero(StorageService.getString(key));
  const write = (count: number, time: number) => {
    void StorageService.write(countKey, String(count));
    void StorageService.write(timeKey, String(time));
  };
  const now = Date.now();
  const [count, since] = [read(countKey) + 1, read(timeKey)];
  if (now - since > rule.m * 60_000) {
    write(0, now);
    return null;
  }
  const isEnough = count >= rule.n;
  write(isEnough ? 0 : count, isEnough ? now : since);
  return isEnough ? target : null;
}
