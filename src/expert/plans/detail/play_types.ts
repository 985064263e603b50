import type {
  ExpertPlanModel,
  PlanPickModel,
  PlayOptionModel,
  PlayTypeOddsModel,
} from "../models/plan_models.ts";

/** How the blocks of one way to play are laid out. */
export interface PlayType {
  key: keyof PlanPickModel;
  /** Beside a cell with the line, in columns, or in one row that is locked until the plan is bought. */
  layout: "line" | "grid" | "row";
  label?: string;
  /** Ids of the options; as received without it. */
  order?: readonly string[];
  columns?: number;
}

const ids = (text: string) => text.split(" ");
const winDrawLoss = ids("s p f");
const awayFirst = ids("f p s");

/** In the order in which they stand on the page. */
export const playTypes: readonly PlayType[] = [
  { key: "dx", layout: "line", label: "进球数" },
  { key: "yp", layout: "line", order: winDrawLoss },
  { key: "sp", layout: "line", label: "让" },
  { key: "rqSpf", layout: "line", order: winDrawLoss },
  { key: "spf", layout: "grid", columns: 3, order: winDrawLoss },
  { key: "bqc", layout: "row", label: "半全场", order: ids("ss sp sf ps pp pf fs fp ff") },
  { key: "jqs", layout: "row", label: "总进球", order: ids("t0 t1 t2 t3 t4 t5 t6 t7") },
  { key: "bf", layout: "grid", columns: 3 },
  { key: "lqSf", layout: "grid", columns: 2, order: awayFirst },
  { key: "lqRqSf", layout: "line", label: "让分", order: awayFirst },
  { key: "lqDx", layout: "line", label: "总分" },
  { key: "lqSfc", layout: "row", label: "胜分差" },
];

export function blocksOf(pick: PlanPickModel, { key }: PlayType): PlayTypeOddsModel[] {
  const blocks = pick[key] as PlayTypeOddsModel | PlayTypeOddsModel[] | null;
  return blocks === null ? [] : [blocks].flat();
}

export function orderedOptions({ list }: PlayTypeOddsModel, order?: readonly string[]): PlayOptionModel[] {
  return order ? order.flatMap((id) => list.find(({ i }) => i === id) ?? []) : list;
}

/** For whom the home side gives or gets something: "+" stands before what it gets. */
const handicaps: readonly string[] = ["yp", "sp", "rqSpf", "spf", "lqRqSf"];
export const unknownLine = "?";

/** Whether the user may see what the expert has picked: he has the plan, or the matches are over. */
export const isOpenTo = ({ buy }: ExpertPlanModel, { status }: PlayTypeOddsModel): boolean =>
  buy === true || (status >= 1 && status <= 4);

/** The line of a block; "?" where it would give the pick away. */
export function lineText({ key }: PlayType, block: PlayTypeOddsModel, plan: ExpertPlanModel): string {
  if ((key === "rqSpf" || key === "spf") && !isOpenTo(plan, block)) return unknownLine;
  const line = key === "spf" ? "0" : block.line;
  if (line === "") return unknownLine;
  const signed = handicaps.includes(key) && Number(line) > 0 ? `+${line.replace("+", "")}` : line;
  if (key !== "yp" && key !== "lqRqSf") return signed;
  return signed === "0" ? "主+0" : `主${signed}`;
}

/** What stands in the corner of an option: "荐" on a single pick, else "首" and "次". */
export function pickMark({ s }: PlayOptionModel, options: readonly PlayOptionModel[]): string {
  if (s === 1) return options.filter((option) => option.s > 0).length < 2 ? "荐" : "首";
  return s === 2 || s === 3 ? "次" : "";
}
