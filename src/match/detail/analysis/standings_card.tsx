/*
 * Shows the standings of both teams in leagues or cups. Empty lists are dropped first, and what
 * remains decides whether the card offers a switch between the two modes. Each remaining list
 * becomes a table with its own filter for all, home or away matches, picked by the `type` of the
 * rows. The caller can ask beforehand whether there is anything to show, which also rules out null
 * for the type checker.
 */
import { useState } from "react";
import { showOptionPicker } from "../../../ui/dialogs/option_picker.tsx";
import { TitledCard } from "../cards/card.tsx";
import { PillSwitch } from "../cards/pill_switch.tsx";
import { CheckOptionChip } from "./filter_chips.tsx";
import type { MatchStandingsModel, StandingRowModel } from "./standings_api.ts";
import styles from "./standings_card.module.css";

/**
 * `as const` keeps the values as literals, from which the mode type below is derived; a new mode
 * also needs its key in `tablesOf`.
 */
const modes = [
  { value: "cup", label: "杯赛" },
  { value: "standing", label: "联赛" },
] as const;
type MatchDataStandingType = (typeof modes)[number]["value"];

/**
 * Leaves out empty lists, so the length of a mode's array tells whether it has any table. If only
 * the second team has league rows, `standing` holds one list, at index 0.
 */
const tablesOf = (standings: MatchStandingsModel) => {
  const { standingList1, standingList2, standingCupList1, standingCupList2 } = standings;
  const filled = (...lists: StandingRowModel[][]) => lists.filter((list) => list.length > 0);
  return {
    standing: filled(standingList1, standingList2),
    cup: filled(standingCupList1, standingCupList2),
  };
};

export const hasStandings = (standings: MatchStandingsModel | null): standings is MatchStandingsModel =>
  standings !== null && Object.values(tablesOf(standings)).some((tables) => tables.length > 0);

/** The tables of the leagues and cups in which both teams play. */
export function AnalysisStandingsCard({ standings }: { standings: MatchStandingsModel }) {
  // Counts only while both modes have tables. Switching changes the keys of the tables below, so
  // they mount anew and their filters return to the first option.
  const [chosen, setChosen] = useState<MatchDataStandingType>("cup");
  const tables = tablesOf(standings);
  const hasBoth = tables.cup.length > 0 && tables.standing.length > 0;
  // With only one mode filled, that one is shown whatever was chosen: no cup tables and `chosen`
  // still "cup" gives "standing". With neither filled it is "standing" too, and the card has a
  // title but no tables.
  const mode = hasBoth ? chosen : tables.cup.length > 0 ? "cup" : "standing";
  return (
    <TitledCard
      title="积分排名"
      action={hasBoth && <PillSwitch options={modes} value={mode} onChange={setChosen} />}
    >
      {tables[mode].map((rows, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: the first table of a mode stays the first
        <AnalysisStandingsTable key={`${mode}${index}`} rows={rows} />
      ))}
    </TitledCard>
  );
}

/** By the `type` of their rows. */
const filters = [
  { type: 1, label: "全部" },
  { type: 3, label: "主场" },
  { type: 4, label: "客场" },
];

/**
 * The header and the body both walk this list, so titles and values stay aligned. The titles serve
 * as keys in both and must be distinct.
 */
const columns: { title: string; textOf: (row: StandingRowModel) => string | number }[] = [
  { title: "已赛", textOf: ({ totalCount }) => totalCount },
  {
    title: "胜/平/负",
    // Five wins, three draws and two defeats read "5/3/2".
    textOf: ({ winCount, drawCount, loseCount }) => `${winCount}/${drawCount}/${loseCount}`,
  },
  { title: "进失", textOf: ({ getScore, loseScore }) => `${getScore}/${loseScore}` },
  { title: "净", textOf: ({ goalDifference }) => goalDifference },
  { title: "积分", textOf: ({ integral }) => integral },
  { title: "排名", textOf: ({ rank }) => rank },
];

/**
 * Looked up by a row's `tag`. Any other tag finds nothing, and the name keeps the colour of the
 * stylesheet.
 */
const teamColours: Record<number, string> = { 1: "var(--brand)", 2: "var(--blue)" };

function AnalysisStandingsTable({ rows }: { rows: readonly StandingRowModel[] }) {
  // Holds an entry of `filters` itself, because the picker's current index is found by identity.
  const [filter, setFilter] = useState(filters[0]!);
  const rowsOf = (type: number) => rows.filter((row) => row.type === type);
  // The filter is offered only if there are both home and away rows; with just one kind the table
  // stays on all matches.
  const canFilter = rowsOf(3).length > 0 && rowsOf(4).length > 0;
  // The heading comes from the first row of the overall table, whichever filter is shown. Without
  // such a row it stays empty.
  const first = rowsOf(1)[0];
  // Should new rows lack home or away entries, an earlier choice is passed over, not erased, and
  // applies again once they are back.
  const shown = canFilter ? filter : filters[0]!;
  const chooseFilter = async () => {
    const index = await showOptionPicker(
      filters.map(({ label }) => label),
      filters.indexOf(filter),
    );
    if (index !== undefined) setFilter(filters[index]!);
  };
  return (
    <section>
      <div className={styles.heading}>
        <h3>{first?.leagueName && `${first.leagueName}${first.groupCn}积分`}</h3>
        {canFilter && <CheckOptionChip label={filter.label} onTap={chooseFilter} />}
      </div>
      <table className={styles.table}>
        <thead>
          <tr>
            <th>球队</th>
            {columns.map(({ title }) => (
              <th key={title}>{title}</th>
            ))}
          </tr>
        </thead>
        <tbody>
          {rowsOf(shown.type).map((row, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: the rows of a table
            <tr key={index}>
              <th scope="row" style={{ color: teamColours[row.tag] }}>
                <span>{row.teamName}</span>
              </th>
              {columns.map(({ title, textOf }) => (
                <td key={title}>{textOf(row)}</td>
              ))}
            </tr>
          ))}
        </tbody>
      </table>
    </section>
  );
}
