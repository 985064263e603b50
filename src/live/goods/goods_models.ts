import {
  emptyIfUnreadable,
  type Infer,
  int,
  jsonMap,
  optional,
  record,
  rowsOf,
  type Schema,
} from "../../core/json/schema.ts";
import { ExpertPackModel } from "../../expert/plans/models/pack_models.ts";
import { ExpertPlanModel } from "../../expert/plans/models/plan_models.ts";

/** A plan or a pack that an expert sells in a live room or under a video. */
export const LiveGoodsItem = record({
  /** See `GoodsType`. */
  goodsType: int,
  plan: emptyIfUnreadable(optional(ExpertPlanModel)),
  pack: emptyIfUnreadable(optional(ExpertPackModel)),
  /** Its number in the cart. */
  num: int,
  /** 1 when it is pinned. */
  top: int,
  id: int,
});
export type LiveGoodsItem = Infer<typeof LiveGoodsItem>;

export const GoodsType = { plan: 1, pack: 2 } as const;

/** What is sold, by the label under which it stands, in the order of the backend. */
export type GoodsByLabel = ReadonlyMap<string, readonly LiveGoodsItem[]>;

const items = rowsOf(LiveGoodsItem, ({ goodsType, id }) => id && `${goodsType}_${id}`);

export const GoodsByLabel: Schema<GoodsByLabel> = {
  fromJson: (json) =>
    new Map(Object.entries(jsonMap.fromJson(json)).map(([label, list]) => [label, items.fromJson(list)])),
  toJson: (goods) => Object.fromEntries([...goods].map(([label, list]) => [label, items.toJson([...list])])),
};
