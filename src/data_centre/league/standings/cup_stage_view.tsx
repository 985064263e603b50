/*
 * Shows one stage of a football competition. With a tree, it draws the tree in one of two layouts
 * and lists the matches for third place under it; the stage's own match list is then left out.
 * Without a tree, that list is all there is.
 */
import { useShown } from "../../../kit/use_shown.ts";
import { isPlayoffOnly, thirdPlaceSlots } from "../../bracket/bracket_model.ts";
import { BracketTreeView, type BracketTreeViewProps } from "../../bracket/bracket_tree_view.tsx";
import { PlayoffRoadView } from "../../bracket/playoff_road_view.tsx";
import { tapOnTie } from "../../bracket/tie_dialog.tsx";
import type { ScheduleMatchModel } from "../../schedule_models.ts";
import { ScheduleMatchRow } from "../schedule/schedule_match_row.tsx";
import styles from "./cup_stage_view.module.css";
import type { CupStage } from "./cup_stages.ts";

/** What there is of a stage: its tree, else its matches. */
export function CupStageView({ stage: { road, matches } }: { stage: CupStage }) {
  // Called before the early return, also for a stage without a tree, because hooks must run on
  // each render. What it gives is handed on to `tapOnTie` with the tie that was tapped.
  const tree = useShown(road);
  if (!road) return <MatchRows matches={matches} />;
  const tapOn: BracketTreeViewProps["tapOn"] = (slot, isBestOf) => tapOnTie(slot, isBestOf, tree);
  // Both layouts take the same model and the same tap handler, so a tie answers alike in either.
  return (
    <>
      <div className={styles.tree}>
        {isPlayoffOnly(road) ? (
          <PlayoffRoadView model={road} tapOn={tapOn} />
        ) : (
          <BracketTreeView model={road} tapOn={tapOn} />
        )}
      </div>
      {thirdPlaceSlots(road).map(({ name, matches }) => (
        <section key={name}>
          <h2 className={styles.third}>{name}</h2>
          <MatchRows matches={matches} />
        </section>
      ))}
    </>
  );
}

/**
 * A match with id 0 takes its position as key; otherwise several of them would share the key 0.
 */
const MatchRows = ({ matches }: { matches: readonly ScheduleMatchModel[] }) =>
  matches.map((match, index) => <ScheduleMatchRow key={match.matchId || `${index}`} match={match} />);
