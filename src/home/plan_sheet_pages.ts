import { ExpertHomeTab } from "../expert/home/expert_home_tabs.ts";
import type { ExpertIssueListModel, ExpertIssueModel } from "../expert/plans/models/issue_models.ts";
import { openExpert } from "../pages/expert_pages.ts";
import { openPlanSheet } from "../pages/plan_pages.ts";

export const openPlanSheetExpert = ({ expertId }: ExpertIssueListModel) =>
  openExpert({ expertId, index: ExpertHomeTab.sheets });

export const openPlanSheetIssue = ({ issueId }: ExpertIssueModel) => openPlanSheet(issueId, "list");
