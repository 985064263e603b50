import { type Infer, int, listOf, record, text, unread } from "../../core/json/schema.ts";

export const LotteryPlayOption = record({ code: text, name: text, /** 1 for the one that won. */ win: int });
export type LotteryPlayOption = Infer<typeof LotteryPlayOption>;

/** A match and what was picked for it. */
export const LotteryIssueMatch = record({
  matchId: unread(int),
  title: text,
  playType: unread(int),
  playTypeName: text,
  playInfoList: listOf(LotteryPlayOption),
});
export type LotteryIssueMatch = Infer<typeof LotteryIssueMatch>;

/** What a plan or an issue of a plan list says. */
export const IssuePlanContent = record({
  issueId: unread(int),
  issue: unread(int),
  issueStatus: unread(int),
  matchList: listOf(LotteryIssueMatch),
});
export type IssuePlanContent = Infer<typeof IssuePlanContent>;
