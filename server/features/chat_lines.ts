import { experts } from "../world/experts.ts";
import { packsOf } from "../world/packs.ts";
import { coverOf } from "../world/pictures.ts";
import { Activity } from "../world/plans.ts";
import type { World } from "../world/world.ts";
import { hasActivity } from "./plan_rows.ts";
import { planSheetsOf } from "./plan_sheets.ts";

/** What a message holds; codes of the protocol. */
export const LineType = {
  text: 1,
  image: 2,
  mention: 4,
  plan: 11,
  pack: 12,
  planSheet: 13,
  coupon: 14,
  plans: 15,
  link: 16,
  groupNotice: 55,
} as const;

/** The `tag` of the notice that a message has been recalled. */
export const recallTag = 18;

export interface Line {
  type: number;
  content: string;
}

export const historyPageSize = 200;

const recallSeconds = 300;

/** Whether it is too late to recall a message. */
export const isOld = ({ time }: { time: number }): boolean => Date.now() - time > recallSeconds * 1_000;

/** Ids follow the time, so that they go on upward after a new start, behind those that are remembered. */
export const idAfter = (last: number, time = Date.now()): number =>
  Math.max(last + 1, Math.floor(time / 1_000));

export const text = (content: string): Line => ({ type: LineType.text, content });

/** Cards that the service sends, by the word that asks for them. */
export function cardsFor(world: World): Record<string, () => Line> {
  const openPlans = () =>
    world.plans
      .published()
      .filter(
        ({ price, saleEnd, activity }) => price > 0 && saleEnd > world.now() && activity === Activity.none,
      );
  const newestSheet = () =>
    experts.flatMap((expert) => planSheetsOf(expert, { world, user: null }).slice(0, 1))[0]!;
  return {
    多个方案: () => ({
      type: LineType.plans,
      content: openPlans()
        .slice(1, 4)
        .map(({ id }) => id)
        .join(","),
    }),
    计划单: () => ({
      type: LineType.planSheet,
      content: String(newestSheet().issueId),
    }),
    // An expert's activity for buyers would stand between whoever buys it and the chat.
    方案: () => ({
      type: LineType.plan,
      content: String(openPlans().find(({ expert }) => !hasActivity(expert))!.id),
    }),
    套餐: () => ({ type: LineType.pack, content: String(packsOf(experts[0]!)[0]!.id) }),
    优惠券: () => ({ type: LineType.coupon, content: "9001" }),
    图片: () => ({
      type: LineType.image,
      content: JSON.stringify({ src: coverOf("fans", 7), width: 150, height: 100 }),
    }),
    链接: () => ({
      type: LineType.link,
      content: JSON.stringify({
        showType: 1,
        title: "本周战报",
        subTitle: "十场焦点战，一次看完",
        imgUrl: coverOf("table", 3),
        href: { path: "/expert/expertrank", arguments: {} },
      }),
    }),
  };
}
