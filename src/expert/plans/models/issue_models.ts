import {
  anyAsText,
  bool,
  decimal,
  type Infer,
  int,
  listOf,
  record,
  rowsOf,
  text,
  unread,
} from "../../../core/json/schema.ts";
import { tags } from "./field_kinds.ts";
import { PlanMatchModel } from "./plan_models.ts";

/** One of the plans in an issue of a plan sheet. `state`: 1 running, 2 won, 3 lost. */
export const IssueStageModel = record({ stage: int, state: int, matchBries: listOf(PlanMatchModel) });
export type IssueStageModel = Infer<typeof IssueStageModel>;

/** One issue of a plan sheet: an expert's series of plans, which is sold as a whole. */
export const ExpertIssueModel = record({
  issue: anyAsText,
  issueId: anyAsText,
  sportsId: unread(int),
  price: decimal,
  buyEndTime: text,
  canBuy: bool,
  purchased: bool,
  /** The stage that it has come to; 0 when nobody says. */
  issueStage: int,
  /** As that of a stage. */
  issueState: int,
  list: listOf(IssueStageModel),
});
export type ExpertIssueModel = Infer<typeof ExpertIssueModel>;

/** An expert with the newest issues of the plan sheet. */
export const ExpertIssueListModel = record({
  expertId: text,
  expertLogo: text,
  expertName: text,
  /** What came back of what was paid, over `profitN` issues. */
  profit: text,
  profitN: int,
  tagList: tags,
  issueList: rowsOf(ExpertIssueModel, ({ issueId }) => issueId),
});
export type ExpertIssueListModel = Infer<typeof ExpertIssueListModel>;
