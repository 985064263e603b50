import { Dice } from "./dice.ts";
import { authors, type Expert } from "./experts.ts";

/** A duration for which a pack is sold. */
export interface PackTerm {
  days: number;
  price: number;
  oldPrice: number;
  tag: string;
}

/** A month of an expert. */
export interface Pack {
  id: number;
  expert: Expert;
  /** 1 has updates of its own; 2 and 3 open every football or basketball plan. */
  type: 1 | 2 | 3;
  title: string;
  subtitle: string;
  terms: PackTerm[];
  views: number;
}

const packs: Pack[] = authors.flatMap((expert, index) => {
  const own = (type: Pack["type"], title: string, subtitle: string): Pack => {
    const dice = new Dice("pack", expert.id, type);
    const month = dice.pick([88, 128, 168, 188]);
    const week = Math.round(month * 0.35);
    const terms = [
      { days: 7, price: week, oldPrice: 0, tag: "" },
      { days: 30, price: month, oldPrice: Math.round(month * 1.4), tag: "最多人选" },
      { days: 90, price: Math.round(month * 2.5), oldPrice: month * 3, tag: "最划算" },
    ];
    return {
      id: 3000 + index * 10 + type,
      expert,
      type,
      title,
      subtitle,
      // A few are sold for a single duration.
      terms: index % 5 === 4 ? terms.slice(1, 2) : terms,
      views: dice.int(300, 9000),
    };
  };
  const plans =
    expert.sport === 1
      ? own(2, `${expert.name}足球方案畅读`, "订阅期内，足球方案全部免费看")
      : own(3, `${expert.name}篮球方案畅读`, "订阅期内，篮球方案全部免费看");
  const updates = own(1, `${expert.name}精选包月`, "每天赛前更新，临场变化第一时间说");
  return index % 3 === 0 ? [plans, updates] : index % 3 === 1 ? [plans] : [updates];
});

export const findPack = (id: number): Pack | undefined => packs.find((pack) => pack.id === id);

export const packsOf = (expert: Expert): Pack[] => packs.filter((pack) => pack.expert === expert);
