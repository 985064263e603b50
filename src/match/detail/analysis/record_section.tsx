/*
 * Shows a section of past matches with its filters, a summary and the table. The component keeps
 * four choices as state: same places, same league, how many matches, and first or last odds. On
 * each render they yield one filtered list, which feeds both the summary and the table, so the two
 * cannot disagree. The pickers answer with an index into the constant lists, which is turned back
 * into the chosen entry.
 */
import { useState } from "react";
import { showOptionPicker } from "../../../ui/dialogs/option_picker.tsx";
import { Sideways } from "../cards/sideways.tsx";
import { TeamHeading } from "../cards/team_heading.tsx";
import type { SideFacts } from "../match_facts.ts";
import type { AnalysisMatchModel } from "./analysis_models.ts";
import { CheckOptionChip, FilterCheckLabel } from "./filter_chips.tsx";
import { PastMatchTable } from "./past_match_table.tsx";
import {
  filterPastMatches,
  focusTeamOf,
  type MatchAhead,
  type MatchDataVSViewType,
  type OddsMoment,
  summaryOf,
} from "./past_matches.ts";
import styles from "./record_section.module.css";

const windows = [6, 10, 20];
/**
 * The state holds one of these very objects. `indexOf` finds the current choice by identity, so a
 * copy would not be marked in the picker.
 */
const moments: { value: OddsMoment; label: string }[] = [
  { value: "first", label: "初值" },
  { value: "last", label: "终值" },
];

interface AnalysisSectionViewProps {
  /**
   * For "all" the focus falls on the home team of the coming match, just as for "home"; the
   * summary's title follows the same rule.
   */
  kind: MatchDataVSViewType;
  matches: readonly AnalysisMatchModel[];
  ahead: MatchAhead;
  /** Whose matches they are; the teams' matches against each other belong to neither. */
  team?: SideFacts;
}

/** Past matches with what they come to. */
export function AnalysisSectionView({ kind, matches, ahead, team }: AnalysisSectionViewProps) {
  const [sameHomeAway, setSameHomeAway] = useState(false);
  const [sameLeague, setSameLeague] = useState(false);
  // The starting value has to be one of `windows`, or the picker would find no current choice.
  // Inside this component the name hides the browser's global `window`.
  const [window, setWindow] = useState(10);
  const [moment, setMoment] = useState(moments[0]!);
  // The limit is applied after the other filters: with 10 chosen, these are the first ten matches
  // that pass, not those that pass among the first ten.
  const shown = filterPastMatches(matches, kind, ahead, { sameHomeAway, sameLeague, window });
  const focus = focusTeamOf(kind, ahead);

  // Waits for the picker. An undefined index leaves the choice as it was; the check must be
  // against undefined, since index 0 is a valid answer.
  const chooseMoment = async () => {
    const index = await showOptionPicker(
      moments.map(({ label }) => label),
      moments.indexOf(moment),
    );
    if (index !== undefined) setMoment(moments[index]!);
  };
  const chooseWindow = async () => {
    const index = await showOptionPicker(windows.map(windowText), windows.indexOf(window));
    if (index !== undefined) setWindow(windows[index]!);
  };

  return (
    <section>
      {team && <TeamHeading team={team} />}
      <div className={styles.filters}>
        <FilterCheckLabel
          label="同主客"
          selected={sameHomeAway}
          onTap={() => setSameHomeAway(!sameHomeAway)}
        />
        <FilterCheckLabel label="同赛事" selected={sameLeague} onTap={() => setSameLeague(!sameLeague)} />
        <span className={styles.space} />
        <CheckOptionChip label={moment.label} onTap={chooseMoment} />
        <CheckOptionChip label={windowText(window)} onTap={chooseWindow} />
      </div>
      <Summary
        title={`${kind === "guest" ? "客队" : "主队"}近`}
        window={window}
        summary={summaryOf(shown, focus, moment.value)}
      />
      <PastMatchTable matches={shown} focus={focus} moment={moment.value} />
    </section>
  );
}

const windowText = (count: number) => `近${count}场`;

interface SummaryProps {
  title: string;
  /**
   * The chosen limit, not a count: fewer matches may have passed the filters.
   */
  window: number;
  summary: ReturnType<typeof summaryOf>;
}

/**
 * The three rates have different bases. The win rate divides by all listed matches, even those
 * without a result, while the handicap and goals rates divide only by outcomes that are won, drawn
 * or lost. With 10 matches, of which 8 have a handicap outcome and 4 of these are won, the
 * handicap rate is 50.
 */
const Summary = ({ title, window, summary }: SummaryProps) => {
  const { scored, conceded, results, handicaps, totals } = summary;
  return (
    <div className={styles.summary}>
      <p className={styles.window}>
        {title}
        <b>{window}场</b>
      </p>
      <Sideways>
        <dl>
          <div>
            <dd>
              {scored}/{conceded}
            </dd>
            <dt>进球/失球</dt>
          </div>
          <Rate
            label="胜率"
            value={results.rate}
            details={`${results.won}胜${results.drawn}平${results.lost}负`}
          />
          <Rate
            label="赢率"
            value={handicaps.rate}
            details={`${handicaps.won}赢${handicaps.drawn}走${handicaps.lost}负`}
          />
          <Rate label="大" value={totals.rate} details={`${totals.won}大${totals.drawn}走${totals.lost}小`} />
        </dl>
      </Sideways>
    </div>
  );
};

/**
 * `value` is already a whole percentage from 0 to 100, so only the sign is added.
 */
const Rate = ({ label, value, details }: { label: string; value: number; details: string }) => (
  <div>
    <dd>
      <span>{label}</span>
      {value}
      <small>%</small>
    </dd>
    <dt>{details}</dt>
  </div>
);
