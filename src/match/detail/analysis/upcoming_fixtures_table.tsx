/*
 * Lists a team's coming matches under its heading, one row for each fixture in the order given.
 * The rows are laid out with plain blocks and spans instead of a table, so their alignment with
 * the titles rests on the stylesheet. The focus id travels down to each row, where it alone
 * decides which of the two names is set apart.
 */
import { formatDateWithToday } from "../../../ui/format/date_text.ts";
import { TeamHeading } from "../cards/team_heading.tsx";
import type { SideFacts } from "../match_facts.ts";
import type { UpcomingMatchModel } from "./analysis_models.ts";
import styles from "./upcoming_fixtures_table.module.css";

interface AnalysisFixtureTableViewProps {
  fixtures: readonly UpcomingMatchModel[];
  /** Whose fixtures they are. */
  focus: number;
  /**
   * Used for the heading only; the rows go by `focus`, so both have to mean the same team.
   */
  team: SideFacts;
}

/** The next matches of a team. */
export const AnalysisFixtureTableView = ({ fixtures, focus, team }: AnalysisFixtureTableViewProps) => (
  <section>
    <TeamHeading team={team} />
    <div className={styles.titles}>
      <span>日期</span>
      <span>球队</span>
      <span>相隔</span>
    </div>
    {fixtures.map((fixture, index) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: the rows keep nothing
      <UpcomingMatchRowView key={index} fixture={fixture} focus={focus} />
    ))}
  </section>
);

function UpcomingMatchRowView({ fixture, focus }: { fixture: UpcomingMatchModel; focus: number }) {
  const { leagueName, matchTime, homeId, homeName, guestId, guestName, days } = fixture;
  // Compares ids, not names, so a team is recognised even if its name is written differently in a
  // fixture.
  const teamStyle = (id: number) => (id === focus ? styles.focus : styles.team);
  return (
    <div className={styles.row}>
      <p className={styles.date}>
        <b>{leagueName}</b>
        <span>{formatDateWithToday(matchTime, "yy/MM/dd")}</span>
      </p>
      <span className={teamStyle(homeId)}>{homeName}</span>
      <span>vs</span>
      <span className={teamStyle(guestId)}>{guestName}</span>
      <span className={styles.days}>{days && `${days}天`}</span>
    </div>
  );
}
