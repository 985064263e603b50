import { AppConfigStore } from "../../core/config/config_store.ts";
import { Container } from "../../kit/container.ts";
import type { ExpertPackModel, PackOptionItem } from "../plans/models/pack_models.ts";

/** A duration for which a pack is sold. */
export interface PackTerm {
  /** 1, 2 or 3: orders name it. */
  number: 1 | 2 | 3;
  days: number;
  price: number;
  oldPrice: number;
  /** In 紫钻; 0 when it isn't sold for them. */
  points: number;
  tag: string;
}

/** Those that are on sale. */
export function packTerms(pack: ExpertPackModel): PackTerm[] {
  const takesPoints = pack.points === 1 && Container.find(AppConfigStore).isPointsConfigOn;
  return ([1, 2, 3] as const)
    .map((number) => ({
      number,
      days: pack[`day${number}`],
      price: pack[`price${number}`],
      oldPrice: pack[`priceOld${number}`],
      points: takesPoints ? pack[`points${number}`] : 0,
      tag: pack[`tag${number}`],
    }))
    .filter(({ days, price, points }) => days > 0 && (price > 0 || points > 0));
}

/** In diamonds, with the unit that stands behind them; in 紫钻 where it is sold for nothing else. */
export const costOf = ({ price, points }: PackTerm, diamonds: string) =>
  price > 0 ? { amount: price, unit: diamonds } : { amount: points, unit: "紫钻" };

/** The one that is offered first: what the backend proposes, else the second, or what is `usual` there. */
export function defaultTerm(pack: ExpertPackModel, usual = 2): PackTerm | undefined {
  const terms = packTerms(pack);
  return terms.find(({ number }) => number === (pack.defaultPrice ?? usual)) ?? terms[0];
}

/** What comes with a pack that is bought again for this price. */
export const giftsFor = ({ payAgainList }: ExpertPackModel, price: number): PackOptionItem[] =>
  payAgainList.filter(({ min, max }) => min !== null && max !== null && min <= price && price <= max);

/** Has updates of its own, also when the backend doesn't name its type; any other pack opens the expert's plans. */
export const hasUpdates = ({ type }: Pick<ExpertPackModel, "type">): boolean =>
  type === null || type === 1 || type === 10;

const sportsOf: Record<number, string> = { 2: "【足球】", 3: "【篮球】", 4: "【足球和篮球】" };

/** Of a pack that opens the expert's plans. */
export const whereToRead = ({ type }: ExpertPackModel): string =>
  `可在该专家[专家主页]>[方案]频道直接查看全部${sportsOf[type ?? 0] ?? ""}方案`;
