/*
 * Loads the standings of a football season and shows the chosen stage, the tables and the
 * introduction below one another. The reply is turned into content on each render, and the page
 * state depends on whether that content has anything to show. The choice of a stage is remembered
 * by a key made of its name, not by position, so it can outlast a reload that changes the list.
 */
import { Fragment, useState } from "react";
import { CurrentPart } from "../../../ui/page_states/current_part.tsx";
import { PageStateView } from "../../../ui/page_states/page_state_view.tsx";
import { stateOfParts } from "../../../ui/page_states/state_of_parts.ts";
import { useLoaded } from "../../../ui/page_states/use_loaded.ts";
import type { LeagueModel } from "../league_channels.ts";
import { fetchCupStanding } from "../league_data_api.ts";
import { keysOfParts } from "../season_label.ts";
import { ChipRow, StageHeading } from "./chip_row.tsx";
import { CupStageView } from "./cup_stage_view.tsx";
import { type StandingContent, type StandingTableSection, standingContent } from "./cup_stages.ts";
import styles from "./football_standings_tab.module.css";
import { FootballStandingHeaderRow, FootballStandingRowView } from "./football_table.tsx";
import { Introduction } from "./introduction.tsx";

/** The stages of a football competition, with their trees, matches and tables. */
export function LeagueStandingTabView({ league, season }: { league: LeagueModel; season: string }) {
  const loaded = useLoaded(() => fetchCupStanding(league.leagueId, season));
  const content = loaded.data && standingContent(loaded.data);
  // An introduction alone is enough to count as content. Before the first answer `content` is
  // null.
  const hasContent =
    content !== null && (content.stages.length + content.sections.length > 0 || content.introduction !== "");
  return (
    <CurrentPart of={[loaded]}>
      <PageStateView
        state={stateOfParts([loaded], hasContent)}
        refresher={loaded.refresher}
        onRetry={() => loaded.startOver()}
      >
        {content && <Standings {...content} />}
      </PageStateView>
    </CurrentPart>
  );
}

export function Standings({ stages, sections, introduction }: StandingContent) {
  // Two stages named 淘汰赛 get the keys "淘汰赛 0" and "淘汰赛 1", so they can be told apart.
  const keys = keysOfParts(stages.map(({ name }) => name));
  // The first key is taken at mounting only; later lists don't change the choice.
  const [chosen, setChosen] = useState(keys[0]);
  // A key that is gone gives -1, which becomes 0, the first stage. No key is empty, as each
  // contains a space and a number, so the empty fallback never matches.
  const selected = Math.max(0, keys.indexOf(chosen ?? ""));
  const stage = stages[selected];
  // Chips need at least two stages. A heading is drawn only where the stage differs from that of
  // the section before, so the groups of one stage, which stand next to each other, share one. The
  // first section has none before it and gets its heading unless the name is empty.
  return (
    <div className={styles.standings}>
      {stages.length > 1 && (
        <ChipRow
          labels={stages.map(({ name }, position) => name || `阶段${position + 1}`)}
          selected={selected}
          onSelect={(index) => setChosen(keys[index])}
        />
      )}
      {stage && (
        <div className={styles.stage}>
          <CupStageView stage={stage} />
        </div>
      )}
      {sections.map((section, position) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: two groups may have one name
        <Fragment key={position}>
          {section.stage !== "" && section.stage !== sections[position - 1]?.stage && (
            <StageHeading name={section.stage} />
          )}
          <StandingTable {...section} />
        </Fragment>
      ))}
      {sections.length > 0 && <div className={styles.gap} />}
      <Introduction title="赛事介绍" html={introduction} />
    </div>
  );
}

/**
 * A team without an id is keyed by its rank.
 */
const StandingTable = ({ label, rows, zones }: Omit<StandingTableSection, "stage">) => (
  <section>
    <FootballStandingHeaderRow label={label} />
    {rows.map((row) => (
      <FootballStandingRowView key={row.teamId || row.rank} row={row} zones={zones} />
    ))}
  </section>
);
