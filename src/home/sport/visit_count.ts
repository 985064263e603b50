import { parseIntOrZero } from "../../core/json/schema.ts";
import { StorageService } from "../../core/storage/storage_service.ts";
import type { VisitRule } from "./sport_channel_config.ts";

/**
 * Counts a visit of a channel. After enough visits within the rule's time it gives the place of the tab that the editors
 * want to be seen then, otherwise null.
 */
export function countVisit(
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
