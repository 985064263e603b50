const footballTexts = new Map([
  [1, "未"],
  [2, "上半场"],
  [3, "中场"],
  [4, "下半场"],
  [5, "加时"],
  [6, "点球"],
  [7, "完"],
  [8, "取消"],
  [9, "中断"],
  [10, "腰斩"],
  [11, "延期"],
  [12, "待定"],
]);

const basketballTexts = new Map([
  [1, "未"],
  [3, "第一节完"],
  [5, "第二节完"],
  [7, "第三节完"],
  [9, "第四节完"],
  [10, "完场"],
  [11, "中断"],
  [13, "延期"],
  [15, "待定"],
]);

const runningQuarters = new Map([
  [2, "第一节"],
  [4, "第二节"],
  [6, "第三节"],
  [8, "第四节"],
]);

export const footballStatusText = (status: number): string => footballTexts.get(status) ?? "未知";

/** While a quarter runs, its name and the clock. Empty for a state without a name. */
export function basketballStatusText(status: number, clock = ""): string {
  const quarter = runningQuarters.get(status);
  return quarter ? `${quarter} ${clock}`.trimEnd() : (basketballTexts.get(status) ?? "");
}
