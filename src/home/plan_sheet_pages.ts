import { EnvConfig } from "../core/environment/env_config.ts";
import { Session } from "../core/session.ts";
import { ExpertHomeTab } from "../expert/home/expert_home_tabs.ts";
import type { ExpertIssueListModel, ExpertIssueModel } from "../expert/plans/models/issue_models.ts";
import { openExpert } from "../pages/expert_pages.ts";
import { openWebPage } from "../pages/web_pages.ts";

export const openPlanSheetExpert = ({ expertId }: ExpertIssueListModel) =>
  openExpert({ expertId, index: ExpertHomeTab.sheets });

export async function openPlanSheetIssue({ issueId }: ExpertIssueModel): Promise<void> {
  const url = `${EnvConfig.newWebBase}/cycle/detail-${encodeURIComponent(issueId)}?appLogin=true&from=app`;
  if (await Session.ensureLoggedIn()) await openWebPage({ url, title: "计划单详情" });
}
