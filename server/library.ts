import { type User, userPart } from "./users.ts";
import { dayOf } from "./world/days.ts";
import type { Pack } from "./world/packs.ts";
import { PickStatus, type Plan, planStatusAt } from "./world/plans.ts";

/** What a user has bought of experts, by id, and how it was opened without paying. */
export const libraryOf = userPart("library", () => ({
  plans: new Set<number>(),
  /** Until when a pack is held. */
  packs: new Map<number, number>(),
  /** When free plans were looked at, plans were paid for, and opened as a VIP. */
  freeViews: [] as number[],
  orders: [] as number[],
  vipUnlocks: [] as number[],
}));

export const holdsPack = (user: User | null, pack: Pack, now: number): boolean =>
  user !== null && (libraryOf(user).packs.get(pack.id) ?? 0) > now;

/** After the match everybody may read a plan. */
export function isOpenTo(user: User | null, plan: Plan, packs: readonly Pack[], now: number): boolean {
  if (planStatusAt(plan, now) !== PickStatus.open) return true;
  if (user === null) return false;
  const isInPack = packs.some((pack) => pack.type === plan.sport + 1 && holdsPack(user, pack, now));
  return isInPack || libraryOf(user).plans.has(plan.id);
}

const dailyFreeViews = 3;
export const freeViewsPerOrder = 2;
export const dailyVipUnlocks = 15;

const onDayOf = (now: number, times: readonly number[]) =>
  times.filter((time) => dayOf(time) === dayOf(now)).length;

export function freeViewsLeft(user: User, now: number): number {
  const { freeViews, orders } = libraryOf(user);
  return Math.max(0, dailyFreeViews + freeViewsPerOrder * onDayOf(now, orders) - onDayOf(now, freeViews));
}

export const vipUnlocksUsed = (user: User, now: number): number => onDayOf(now, libraryOf(user).vipUnlocks);

export const isVip = ({ vipType, vipEnd }: User, now: number): boolean => vipType > 0 && vipEnd > now;
