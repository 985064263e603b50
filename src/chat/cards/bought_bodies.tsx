import type { ReactNode } from "react";
import { ExpertPlanModel } from "../../expert/plans/models/plan_models.ts";
import { useAllowsPlanBadge } from "../../expert/plans/plan_rules.ts";
import { formatDateWithToday } from "../../ui/format/date_text.ts";
import styles from "./bought_bodies.module.css";
import type { LotteryIssueMatch } from "./picked_matches.ts";

/*
 * What the user has bought, in a few lines: in 我的订单, and in the messages about it.
 */

/** For the rule that says what may be shown of a plan. */
const boughtPlan = ExpertPlanModel.create({ buy: true });

interface ChatPlanCardViewProps {
  matches: readonly LotteryIssueMatch[];
  /** Of a plan list. */
  isIssue?: boolean;
}

/** A plan, or an issue of a plan list: its matches and, when they may be shown, the picks. */
export function ChatPlanCardView({ matches, isIssue }: ChatPlanCardViewProps) {
  const showsPicks = useAllowsPlanBadge(boughtPlan);
  return matches.map((match, index) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: a match may stand there twice
    <div key={index} className={styles.match} data-issue={isIssue}>
      <p className={styles.title}>{match.title}</p>
      <LastLine hasLink={index === matches.length - 1}>
        {showsPicks && (
          <span className={styles.picks}>
            <span>{match.playTypeName}</span>
            {match.playInfoList.map(({ code, name, win }, place) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: what was paid for is never left out
              <span key={place}>
                {code}:<span data-won={win === 1}>{name}</span>
              </span>
            ))}
          </span>
        )}
      </LastLine>
    </div>
  ));
}

const LastLine = ({ hasLink = true, children }: { hasLink?: boolean; children: ReactNode }) => (
  <div className={styles.line}>
    {children}
    {hasLink && <span className={styles.link}>立即查看 ›</span>}
  </div>
);

/** With the day on which the access ends. */
export const ChatPackCardView = ({ title, endTime }: { title: string; endTime: string }) => (
  <>
    <p className={styles.title}>{title}</p>
    <LastLine>到期时间: {endTime}</LastLine>
  </>
);

export function NoticeExpiryBody({ typeName, endTime }: { typeName: string; endTime: string }) {
  const end = formatDateWithToday(endTime, "yyyy-MM-dd HH:mm");
  return (
    <>
      {typeName.trim() !== "" && <p className={styles.title}>{typeName}</p>}
      <LastLine>{end && `到期时间 ${end}`}</LastLine>
    </>
  );
}

export const NoticeRewardBody = ({ name, num }: { name: string; num: number }) => (
  <>
    <p className={styles.title}>{name}</p>
    <p className={styles.count}>打赏个数: {num}次</p>
  </>
);
