import type { ComponentType } from "react";
import { ShowRuleKey, useShowRule } from "../../core/config/show_rules.ts";
import { MatchSportsType } from "../../core/match_sports_type.ts";
import { PlanSheetExpertCard } from "../../expert/cards/plan_sheet_expert_card.tsx";
import { OutcomeBlock, PlayTypeRow } from "../../match/detail/ai/outcome_block.tsx";
import { hiddenOutcomes } from "../../match/detail/ai/outcomes.ts";
import { formatDateWithToday } from "../../ui/format/date_text.ts";
import { openPlanSheetExpert, openPlanSheetIssue } from "../plan_sheet_pages.ts";
import type { HomeModelController } from "./home_model_controller.ts";
import { MatchTiles } from "./match_tiles.tsx";
import { type AiModelMatchModel, type AiModelSectionModel, ModelType } from "./model_api.ts";
import { ModelCard } from "./model_card.tsx";
import styles from "./model_cards.module.css";

interface ModelProps {
  model: AiModelSectionModel;
  page: HomeModelController;
}

/** How the cards of the models look, by their type. Types that this app doesn't know aren't shown. */
export const modelCards: Readonly<Record<number, ComponentType<ModelProps>>> = {
  [ModelType.upset]: HomeUpsetCard,
  [ModelType.planDistribution]: HomePlanDistributionCard,
  [ModelType.warning]: HomeWarningCard,
  [ModelType.planSheet]: HomePlanSheetCard,
};

/** Matches in which the favourite may lose. */
function HomeUpsetCard({ model, page }: ModelProps) {
  const showsRecord = useShowRule(ShowRuleKey.expertRecords);
  const { name, msg1, msg2, list } = model;
  return (
    <ModelCard
      model={model}
      note={showsRecord && msg1 !== "" && <Note text={msg1} accent={msg2} />}
      onMore={() => page.openUpsetList(name)}
    >
      <MatchTiles
        matches={list}
        label="搏冷系数"
        figureOf={({ aiIndex }) => aiIndex}
        onTap={(match) => page.openUpsetMatch(match)}
      />
    </ModelCard>
  );
}

/** Matches in which the odds say more than they should. */
function HomeWarningCard({ model, page }: ModelProps) {
  const showsRecord = useShowRule(ShowRuleKey.expertRecords);
  const { name, msg1, msg2, msg3, list } = model;
  const open = () => page.openAdvantageSp(name);
  return (
    <ModelCard
      model={model}
      note={msg1 !== "" && <Note text={`${msg1}预警`} accent={showsRecord ? streakText(msg2, msg3) : ""} />}
      onMore={open}
    >
      <MatchTiles
        matches={list}
        label="预警星级"
        figureOf={({ level }) => level}
        onTap={(match) => page.openMatchAdvantage(match, name)}
        onTapBeside={open}
      />
    </ModelCard>
  );
}

/** How often the model was right of late: `right` times out of `total`. */
export function streakText(total: string, right: string): string {
  const [n, m] = [total, right].map((figure) => Math.trunc(Number(figure)) || 0) as [number, number];
  if (n <= 0) return "";
  return n === m ? `${n}连红` : `近${n}中${m}`;
}

/** How the plans of the experts spread over the outcomes of one match. */
function HomePlanDistributionCard({ model, page }: ModelProps) {
  const match = model.list[0];
  if (!match) return null;
  const stats = match.planCnt?.playBeans ?? [];
  return (
    <ModelCard model={model} onMore={() => page.openPlanDistribution(model.name)}>
      <button type="button" className={styles.distribution} onClick={() => page.openMatchDetail(match)}>
        <MatchLine match={match} />
        {stats.map((stat, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: one way to play may come twice
          <PlayTypeRow key={index} stat={stat} />
        ))}
        {stats.length === 0 && (
          <div className={styles.locked}>
            <OutcomeBlock outcomes={lockedOutcomes(match)} />
          </div>
        )}
      </button>
    </ModelCard>
  );
}

const MatchLine = ({ match }: { match: AiModelMatchModel }) => (
  <span className={styles.match}>
    <span>{match.homeName}</span>
    <span className={styles.centre}>
      <span>
        <em>{match.planCntDisplay || "0"}</em>位专家提供方案
      </span>
      <small>
        {match.leagueName} {formatDateWithToday(match.matchTime, "MM-dd HH:mm")}
      </small>
    </span>
    <span>{match.guestName}</span>
  </span>
);

const lockedOutcomes = ({ sportsId }: AiModelMatchModel) =>
  sportsId === MatchSportsType.basketball
    ? hiddenOutcomes[sportsId]
    : hiddenOutcomes[MatchSportsType.football].map((outcome) =>
        outcome.label === "平局" ? { ...outcome, label: "平" } : outcome,
      );

/** An expert's plans for three matches, the next of which counts when one has failed. */
function HomePlanSheetCard({ model, page }: ModelProps) {
  const planSheet = page.planSheet.data;
  if (!planSheet) return null;
  return (
    <ModelCard
      model={model}
      note={<Note text={model.msg1} accent={model.msg2} />}
      onMore={() => page.openPlanSheetList(model.name)}
    >
      <PlanSheetExpertCard
        entry={planSheet}
        onExpertTap={() => openPlanSheetExpert(planSheet)}
        onIssueTap={openPlanSheetIssue}
      />
    </ModelCard>
  );
}

const Note = ({ text, accent }: { text: string; accent: string }) => (
  <>
    {text} {accent !== "" && <em>{accent}</em>}
  </>
);
