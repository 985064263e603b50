/*
 * Shows one expert as a button with the issues of the plan sheet below it, each a button of its
 * own. Taps go straight to the caller, an issue's with the issue itself. What a row says is worked
 * out from its issue on every render, so nothing is kept here.
 */
import { isPast } from "../../ui/format/deadlines.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import { PlanSheetExpertHeader } from "../plans/cards/plan_expert_header.tsx";
import type { ExpertIssueListModel, ExpertIssueModel } from "../plans/models/issue_models.ts";
import styles from "./plan_sheet_expert_card.module.css";

interface PlanSheetExpertCardProps {
  entry: ExpertIssueListModel;
  onExpertTap: () => void;
  onIssueTap: (issue: ExpertIssueModel) => void;
}

/** An expert with the newest issues of the plan sheet. */
export const PlanSheetExpertCard = ({ entry, onExpertTap, onIssueTap }: PlanSheetExpertCardProps) => (
  <div className={styles.card}>
    <button type="button" className={styles.expert} onClick={onExpertTap}>
      <PlanSheetExpertHeader expert={entry} />
    </button>
    {entry.issueList.map((issue) => (
      <button key={issue.issueId} type="button" className={styles.issue} onClick={() => onIssueTap(issue)}>
        <b>第{issue.issue}期</b>
        <span className={styles.match}>{matchOf(issue)}</span>
        <IssueState issue={issue} />
        <AppImage src="assets/images/common/arrow/arrow_right.png" width={12} />
      </button>
    ))}
  </div>
);

function matchOf({ list }: ExpertIssueModel): string {
  // Just the first match of the first entry is named; without one the row shows no match text.
  const match = list[0]?.matchBries[0];
  return match ? `${match.homeName} vs ${match.guestName}` : "";
}

function IssueState({ issue }: { issue: ExpertIssueModel }) {
  // The accent goes by the wording itself, so a text changed in issueStateText has to change here
  // too.
  const state = issueStateText(issue);
  return (
    <span className={styles.state} data-accent={state === "可购买" || state === "已命中"}>
      {state}
    </span>
  );
}

const results: Record<number, string> = { 2: "已命中", 3: "未命中" };

/**
 * A result outranks a purchase, and a purchase outranks an offer: issueState 2 with purchased set
 * gives 已命中.
 */
function issueStateText({ issueState, purchased, canBuy, buyEndTime }: ExpertIssueModel): string {
  // An empty end time sets no limit.
  const isOnOffer = canBuy && (buyEndTime === "" || !isPast(buyEndTime));
  return results[issueState] ?? (purchased ? "已购买" : isOnOffer ? "可购买" : "进行中");
}
