/*
 * Lists what an expert has for sale, plans and packs under their labels, whether the request names
 * a room or the expert himself.
 */
import type { Backend } from "../backend.ts";
import { type Expert, findExpert } from "../world/experts.ts";
import { packsOf } from "../world/packs.ts";
import { isOnSale } from "../world/plans.ts";
import { packRow, planRow, type Reader, readersOf } from "./plan_rows.ts";

/** What experts sell while they are on air and under their videos. */
export function liveGoodsEndpoints(backend: Backend): void {
  const { world } = backend;
  const readerOf = readersOf(backend);

  // The request is the bare id here, not an object. Without such a room the lookup of the expert
  // receives `undefined`.
  backend.on("/plan/app-live/shopListByLabel", (roomId: number, caller) =>
    goodsOf(findExpert(world.rooms.find(roomId)?.expertId), readerOf(caller)),
  );
  backend.on("/plan/app-live/shopListByExpert", (expertId: string, caller) =>
    goodsOf(findExpert(expertId), readerOf(caller)),
  );
}

/** By their labels; without a label when there is nothing under it. */
export function goodsOf(expert: Expert | undefined, reader: Reader) {
  // An unknown expert gets the same empty object as one with nothing to sell, so the app needs no
  // separate case.
  if (!expert) return {};
  const now = reader.world.now();
  // Free plans are left out, as are those no longer on sale at `now`; packs are not filtered here.
  const plans = reader.world.plans
    .by(expert)
    .filter((plan) => plan.price > 0 && isOnSale(plan, now))
    .map((plan) => ({ goodsType: 1, id: plan.id, plan: planRow(plan, reader) }));
  const packs = packsOf(expert).map((pack) => ({ goodsType: 2, id: pack.id, pack: packRow(pack, reader) }));
  const labels = { 方案: plans, 套餐: packs };
  // Numbering restarts under each label, and its first item alone has `top` 1: three plans and one
  // pack are numbered 1, 2, 3 and again 1.
  return Object.fromEntries(
    Object.entries(labels)
      .filter(([, goods]) => goods.length > 0)
      .map(([label, goods]) => [
        label,
        goods.map((item, index) => ({ ...item, num: index + 1, top: Number(index === 0) })),
      ]),
  );
}
