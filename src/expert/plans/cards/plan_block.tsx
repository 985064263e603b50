/*
 * Draws the inside of a plan's entry: titles, matches, a row of facts and, on the expert's page,
 * the review. The block first merges what was bought in the meantime into the plan, and then
 * everything below works from that merged plan. It is built of spans because the card puts it
 * inside a button, where block elements aren't allowed. The line for a match is exported for use
 * on its own, too.
 */
import { useEmitter } from "../../../kit/use_emitter.ts";
import { useDiamondUnit } from "../../../pay/diamond_unit.ts";
import { formatDateLabel, formatRelativeTime } from "../../../ui/format/date_text.ts";
import { AppImage } from "../../../ui/images/app_image.tsx";
import { BoughtContent } from "../bought_content.ts";
import type { ExpertPlanModel, PlanMatchModel } from "../models/plan_models.ts";
import { planTagInfo } from "../plan_activity.ts";
import { sidesOf } from "../plan_match.ts";
import { planPriceLabel, useAllowsPlanBadge } from "../plan_rules.ts";
import styles from "./plan_block.module.css";

interface PlanBlockProps {
  plan: ExpertPlanModel;
  expertPageMode: boolean;
  /** Closes the block off from what follows on the card. */
  hasLine: boolean;
}

/** One plan on a card. */
export function PlanBlock({ plan: given, expertPageMode, hasLine }: PlanBlockProps) {
  // Asked again whenever `BoughtContent` reports a change, so a card already on screen follows a
  // purchase, and also its loss when the user leaves.
  const isBought = useEmitter(BoughtContent.changes, () => BoughtContent.has(given));
  // A copy, so the list's own plan stays untouched and the block falls back to `given.buy` once
  // the purchase is forgotten. Pass on `plan`, not `given`, or price and matches would miss the
  // purchase.
  const plan = isBought ? { ...given, buy: true } : given;
  const showsMatches = useAllowsPlanBadge(plan);
  // A review brings its own line above it, even when `hasLine` is false.
  const showsReview = expertPageMode && plan.review !== "";
  return (
    <span className={styles.block}>
      <span className={styles.title}>{plan.planTitle}</span>
      {expertPageMode && plan.planTitle2 !== "" && <span className={styles.subtitle}>{plan.planTitle2}</span>}
      {showsMatches &&
        plan.matchBries.map((match, index) => (
          <PlanMatchLine
            // biome-ignore lint/suspicious/noArrayIndexKey: a plan may name a match twice
            key={index}
            match={match}
            play={plan.itemShow[index]?.playTypeName ?? ""}
          />
        ))}
      <PlanFacts plan={plan} />
      {(hasLine || showsReview) && <span className={styles.line} />}
      {showsReview && <span className={styles.review}>{plan.review}</span>}
    </span>
  );
}

/** Which match, and on what the expert has settled. */
export function PlanMatchLine({ match, play = "" }: { match: PlanMatchModel; play?: string }) {
  // An empty string means there is none: logo, league and play are then left out instead of
  // leaving a gap. `play` is also empty when `itemShow` is shorter than `matchBries`.
  const { leagueLogo, leagueName } = match;
  const [first, second] = sidesOf(match);
  return (
    <span className={styles.match}>
      {play !== "" && <span className={styles.play}>{play}</span>}
      <span>{formatDateLabel(match.matchTime, "MM/dd HH:mm")}</span>
      {leagueLogo !== "" && <AppImage src={leagueLogo} width={14} fit="contain" />}
      {leagueName !== "" && <span className={styles.league}>[{leagueName}]</span>}
      <span className={styles.sides}>
        <span>{first.name}</span> vs <span>{second.name + second.mark}</span>
      </span>
    </span>
  );
}

/** How old it is, how many have read it, and what it costs. */
function PlanFacts({ plan }: { plan: ExpertPlanModel }) {
  // `buy` is already merged in here, which is how the price of 18 gives way to 已解锁 right after a
  // purchase.
  const { text, oldPriceText, color } = planPriceLabel(plan, useDiamondUnit());
  const activity = planTagInfo(plan);
  return (
    <span className={styles.facts}>
      {plan.isNew && <span className={styles.new}>最新</span>}
      <span>{formatRelativeTime(plan.planPublicTime)}</span>
      <span className={styles.views}>{plan.pv}人浏览</span>
      <span className={styles.price} style={{ color }}>
        {text}
      </span>
      {oldPriceText !== "" && <s>{oldPriceText}</s>}
      {activity && <AppImage src={activity.image} width="auto" height={15} fit="contain" />}
    </span>
  );
}
