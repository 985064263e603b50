/*
 * Draws one issue of an expert's plans as a single button, from its number down to its price. The
 * card stands for the whole issue but looks only at the first match, whose time is compared with
 * the clock during rendering. From that and the purchase flags it works out whether the issue is
 * on offer, which picks between a promise to buyers and a stamp of the result. Apart from the
 * clock, the only thing read from outside the props is the configured text of that promise.
 */
import { AppConfigStore } from "../../core/config/config_store.ts";
import { tryDecodeJsonMap } from "../../core/json/json_text.ts";
import { Container } from "../../kit/container.ts";
import { useView } from "../../kit/use_controller.tsx";
import { formatDateWithToday } from "../../ui/format/date_text.ts";
import { isPast } from "../../ui/format/deadlines.ts";
import { formatDecimal2 } from "../../ui/format/numbers.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import { TeamLogoImage } from "../../ui/images/logo_images.tsx";
import type { ExpertIssueModel } from "../plans/models/issue_models.ts";
import type { PlanMatchModel } from "../plans/models/plan_models.ts";
import { sidesOf, sportMarks } from "../plans/plan_match.ts";
import styles from "./issue_card.module.css";

interface IssueProps {
  issue: ExpertIssueModel;
}

/**
 * Undefined when there is no plan or the first plan has no match; later plans are not searched.
 */
const firstMatchOf = ({ list }: ExpertIssueModel): PlanMatchModel | undefined => list[0]?.matchBries[0];

const hasStarted = (issue: ExpertIssueModel): boolean => isPast(firstMatchOf(issue)?.matchTime);

/** An issue of a plan sheet, with the first of its matches. */
export function IssueCard({ issue, onTap }: IssueProps & { onTap: () => void }) {
  // Narrower than canBuy: with a first match at 19:00, an issue still sold at 20:00 gets the stamp
  // and no tip, though PurchaseLine goes on showing its price.
  const isOnOffer = issue.canBuy && !issue.purchased && !hasStarted(issue);
  const match = firstMatchOf(issue);
  return (
    <button type="button" className={styles.card} onClick={onTap}>
      <ExpertPlanItemA issue={issue} isOnOffer={isOnOffer} />
      <MatchLine issue={issue} match={match} />
      <TeamsLine match={match} />
      <PurchaseLine issue={issue} />
      {!isOnOffer && <ExpertPlanItemC issue={issue} />}
    </button>
  );
}

/** The number of the issue, and how its plans ended or what is promised to buyers. */
function ExpertPlanItemA({ issue, isOnOffer }: IssueProps & { isOnOffer: boolean }) {
  // The stages need a match that has begun and the tip one that has not, so they take turns beside
  // the number.
  return (
    <span className={styles.header}>
      <span>第{issue.issue}期</span>
      {hasStarted(issue) && (
        <span className={styles.stages}>
          {issue.list.map(({ stage, state }, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: what was paid for is never left out
            <i key={index} className={styles.stage} data-state={state}>
              {stage}
            </i>
          ))}
        </span>
      )}
      {isOnOffer && <PurchaseTip />}
    </span>
  );
}

function PurchaseTip() {
  // A hook can't be called under a condition, so the tip is a component of its own and only cards
  // on offer follow the configuration.
  const config = useView(Container.find(AppConfigStore));
  // extInfo is JSON kept as text. A missing resource, unreadable text or an itemTips that is no
  // string leads to the fixed wording, while an empty string counts as a text and is shown as
  // such.
  const tips = tryDecodeJsonMap(config.findResource("planlist_main_expert")?.extInfo ?? "")?.itemTips;
  return <span className={styles.tip}>{typeof tips === "string" ? tips : "本期不中返实付钻"}</span>;
}

/**
 * By issueState. A state without an entry, such as 4, gets no stamp.
 */
const stamps: Record<number, string> = { 1: "playing", 2: "win", 3: "lose" };

/** How the issue stands. */
function ExpertPlanItemC({ issue }: IssueProps) {
  // The type promises a string for any number, but an unlisted one gives undefined, hence the
  // check.
  const stamp = stamps[issue.issueState];
  if (!stamp) return null;
  return <AppImage className={styles.stamp} src={`assets/images/expert/jihuadan_${stamp}.png`} width={40} />;
}

/**
 * The badge depends on the issue and the rest on the match, so either can be there without the
 * other. An issueStage of 0 shows no badge.
 */
function MatchLine({ issue, match }: IssueProps & { match: PlanMatchModel | undefined }) {
  return (
    <span className={styles.match}>
      {issue.issueStage > 0 && <span className={styles.badge}>第{issue.issueStage}场</span>}
      {match && (
        <>
          <span>{sportMarks[match.sportsId]}</span>
          <span>{match.jcMatchNo}</span>
          <span>{match.leagueName}</span>
          <span>{formatDateWithToday(match.matchTime, "MM-dd HH:mm")}</span>
        </>
      )}
    </span>
  );
}

/** Who plays and, once the match has begun, how it stands. */
function TeamsLine({ match }: { match: PlanMatchModel | undefined }) {
  // The sides come in the order in which they are shown, which differs by sport, so they must not
  // be swapped here. Without a match both are undefined and the teams stay blank.
  const [left, right] = match ? sidesOf(match) : [];
  // Compared with null and not by truth, so that a 0 counts as a score: 2 and 0 read "2 : 0". If
  // either is missing, "vs" stays even after the start.
  const hasScore = isPast(match?.matchTime) && left?.score != null && right?.score != null;
  return (
    <span className={styles.teams}>
      <Team name={left?.name} logo={left?.logo} />
      <span className={styles.score} data-known={hasScore}>
        {hasScore ? `${left.score} : ${right.score}` : "vs"}
      </span>
      <Team name={right?.name} logo={right?.logo} />
    </span>
  );
}

const Team = ({ name = "", logo = "" }: { name?: string; logo?: string }) => (
  <span className={styles.team}>
    <span>{name}</span>
    <TeamLogoImage src={logo} width={30} />
  </span>
);

/**
 * canBuy is asked first, so a purchased issue that can no longer be bought reads "查看" and not
 * "已购买". A price of 12.5 reads "12.5钻".
 */
const PurchaseLine = ({ issue: { buyEndTime, canBuy, purchased, price } }: IssueProps) => (
  <span className={styles.purchase}>
    <span>{buyEndTime !== "" && `截止购买 ${buyEndTime}`}</span>
    {!canBuy ? (
      "查看"
    ) : purchased ? (
      "已购买"
    ) : (
      <span className={styles.price}>
        <b>{formatDecimal2(price)}</b>钻
      </span>
    )}
  </span>
);
