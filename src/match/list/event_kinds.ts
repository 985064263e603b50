const kinds = new Map<number, { icon: string; name?: string }>([
  [1, { icon: "in", name: "进球" }],
  [2, { icon: "red", name: "红牌" }],
  [3, { icon: "yellow", name: "黄牌" }],
  [5, { icon: "end", name: "结束" }],
  [7, { icon: "point", name: "点球" }],
  [8, { icon: "mis", name: "乌龙" }],
  [9, { icon: "both", name: "两黄" }],
  [11, { icon: "change" }],
  [13, { icon: "lose", name: "失点" }],
  [14, { icon: "var", name: "VAR" }],
  [21, { icon: "help", name: "助攻" }],
  [48, { icon: "start", name: "开始" }],
  [59, { icon: "point" }],
  [60, { icon: "lose" }],
  // the two players of a substitution
  [1101, { icon: "up", name: "上场" }],
  [1102, { icon: "down", name: "下场" }],
]);

/** Goals, penalty goals and own goals. */
export const goalKinds: readonly number[] = [1, 7, 8];

/** The picture of a kind of event; empty for an unknown kind. */
export function eventIconAsset(code: number): string {
  const kind = kinds.get(code);
  return kind ? `assets/images/match/event/match_event_${kind.icon}.png` : "";
}

/** What legends and screen readers call a kind; empty for those without a name. */
export const eventKindName = (code: number): string => kinds.get(code)?.name ?? "";
