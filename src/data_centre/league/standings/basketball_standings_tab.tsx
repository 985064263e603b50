/*
 * Shows a basketball season: a choice of play-off stages with their tree and matches, then the
 * tables, then the introduction. One controller loads the tree and the tables, and both halves
 * read from it. The page waits until both have answered once; after that each half reports its own
 * failure with a line to tap, while the other stays. The chosen play-off stage is kept at the top,
 * since a retry of the tree has to reset it, whereas the choice between tables is kept beside
 * them.
 */
import { useEffect, useState } from "react";
import { useController } from "../../../kit/use_controller.tsx";
import { CurrentPart } from "../../../ui/page_states/current_part.tsx";
import { LoadingState } from "../../../ui/page_states/loading_state.ts";
import { PageStateView } from "../../../ui/page_states/page_state_view.tsx";
import { BasketballBracketSection } from "../../bracket/basketball_bracket_section.tsx";
import { PlayInMatchCard, SeriesCard } from "../../bracket/bracket_cards.tsx";
import { BasketballStandingsController } from "./basketball_standings_controller.ts";
import styles from "./basketball_standings_tab.module.css";
import { BasketballRankGroupTable } from "./basketball_table.tsx";
import { bracketStages, isThirdPlaceItem, stageLabelOf } from "./bracket_stages.ts";
import { ChipRow } from "./chip_row.tsx";
import { Introduction } from "./introduction.tsx";

/** The play-offs of a basketball season above its tables. */
export function BasketballStandingTabView({ leagueId, seasonId }: { leagueId: number; seasonId: string }) {
  // The controller keeps both ids from its construction, so the tag has to name both, as in
  // "7_2024-2025".
  const standings = useController(
    BasketballStandingsController,
    () => new BasketballStandingsController(leagueId, seasonId),
    { tag: `${leagueId}_${seasonId}` },
  );
  // Empty means no choice yet: no stage has an empty name, so the first one is shown.
  const [chosen, setChosen] = useState("");
  const { rank, bracket, refresher, isOpening } = standings;
  // If the tree fails again, the choice stays. If it comes, the empty choice falls back to the
  // first stage, so someone who was on 附加赛 moves to 季后赛 when the tree brings it.
  const loadTree = async () => {
    bracket.forget();
    if (await bracket.refresh()) setChosen(""); // who has asked for the tree is led to it
  };
  // Once opened, the page state is success even if a half failed; otherwise one failure would hide
  // the half that did load.
  return (
    <CurrentPart of={[rank, bracket]}>
      <PageStateView state={isOpening ? LoadingState.loading : LoadingState.success} refresher={refresher}>
        <div className={styles.standings}>
          <PlayOffs standings={standings} chosen={chosen} onChoose={setChosen} />
          {bracket.state === LoadingState.failure && <RetryLine text="晋级图加载失败" onTap={loadTree} />}
          <Tables standings={standings} />
          <Introduction title="赛制说明" html={rank.data?.introduce ?? ""} />
        </div>
      </PageStateView>
    </CurrentPart>
  );
}

const RetryLine = ({ text, onTap }: { text: string; onTap: () => void }) => (
  <button type="button" className={styles.retry} onClick={onTap}>
    {text}，点击重试
  </button>
);

interface PlayOffsProps {
  standings: BasketballStandingsController;
  /**
   * May name a stage that is no longer, or not yet, among those loaded.
   */
  chosen: string;
  onChoose: (stage: string) => void;
}

function PlayOffs({ standings, chosen, onChoose }: PlayOffsProps) {
  const items = standings.bracket.data ?? [];
  const playInGames = standings.rank.data?.playInGames ?? [];
  const stages = bracketStages(items, playInGames.length > 0);
  // A choice that isn't among the stages is passed over, not cleared. Without any stages this is
  // undefined.
  const stage = stages.includes(chosen) ? chosen : stages[0];
  // Turns the stage shown by default into a real choice after a second. Suppose only 附加赛 is there:
  // if 季后赛 arrives within the second, the timer is cancelled and the page moves to it; later, 附加赛
  // stays. `onChoose` has to be the same function on each render, or the timer would keep starting
  // afresh.
  useEffect(() => {
    if (stage === undefined) return;
    // Who has had a second to read it stays with it when a part that got lost comes.
    const choosing = setTimeout(() => onChoose(stage), 1_000);
    return () => clearTimeout(choosing);
  }, [stage, onChoose]);
  // Has to stay below the effect, as hooks must run in the same order on each render.
  if (stage === undefined) return null;
  // Empty for a stage that only has play-in games or a match for third place; those are picked out
  // separately below.
  const tree = items.filter(({ bracketName }) => bracketName === stage);
  return (
    <>
      <ChipRow
        labels={stages}
        selected={stages.indexOf(stage)}
        onSelect={(index) => onChoose(stages[index]!)}
      />
      {stage === "附加赛" &&
        playInGames.map((match, index) => <PlayInMatchCard key={match.id || `${index}`} match={match} />)}
      {items
        .filter((item) => isThirdPlaceItem(item) && stageLabelOf(item) === stage)
        .map((item) => (
          <SeriesCard key={item.vsId} item={item} />
        ))}
      {tree.length > 0 && <BasketballBracketSection items={tree} loadSchedule={standings.loadSchedule} />}
      <div className={styles.gap} />
    </>
  );
}

function Tables({ standings }: { standings: BasketballStandingsController }) {
  // Only the wish: it is kept while a reload leaves no group stage, and takes effect again when
  // one comes back.
  const [isGroupStage, setGroupStage] = useState(false);
  const { state, data } = standings.rank;
  const hasGroupStage = data !== null && data.groups2.length > 0;
  const stages = hasGroupStage ? ["常规赛", "小组赛"] : ["常规赛"];
  // Index 1 is used only when 小组赛 is in `stages`, so the chip and the table can't disagree.
  const selected = isGroupStage && hasGroupStage ? 1 : 0;
  const groups = (selected === 1 ? data?.groups2 : data?.groups) ?? [];
  // The note about missing data needs a successful answer, so it isn't shown while loading or
  // beside the retry line.
  return (
    <>
      <ChipRow labels={stages} selected={selected} onSelect={(index) => setGroupStage(index === 1)} />
      {state === LoadingState.failure ? (
        <RetryLine text="排名加载失败" onTap={() => standings.rank.startOver()} />
      ) : (
        groups.map((group, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: two groups may have one name
          <BasketballRankGroupTable key={index} group={group} />
        ))
      )}
      {state === LoadingState.success && groups.length === 0 && (
        <p className={styles.nothing}>暂无{stages[selected]}数据</p>
      )}
    </>
  );
}
