/*
 * Draws a table of missing players for each team that has any, under the heading of that team, and
 * the editors' analysis below. The rows come ready split from TeamInfo, so nothing is parsed here.
 * The card checks its parts one by one but not whether anything is left; MatchInfoTab does that
 * before it draws the card.
 */
import { TitledCard } from "../cards/card.tsx";
import { TeamHeading } from "../cards/team_heading.tsx";
import styles from "./injury_analysis_card.module.css";
import type { TeamInfo } from "./team_info.ts";

interface InjuryAnalysisCardProps {
  /**
   * In the order of the page. A team with no injuries loses its heading and its table, and the
   * other one stays.
   */
  teams: readonly [TeamInfo, TeamInfo];
  /**
   * May be empty, and then no paragraph is drawn.
   */
  analysis: string;
}

/** Who is missing, and what that means. */
export const InjuryAnalysisCard = ({ teams, analysis }: InjuryAnalysisCardProps) => (
  <TitledCard title="伤停解读">
    {teams.map(
      ({ side, injuries }, index) =>
        injuries.length > 0 && (
          // biome-ignore lint/suspicious/noArrayIndexKey: the teams keep their places
          <section key={index}>
            <TeamHeading team={side} />
            <table className={styles.table}>
              <thead>
                <tr>
                  <th>球员</th>
                  <th>位置</th>
                  <th>表现</th>
                  <th>状态</th>
                </tr>
              </thead>
              <tbody>
                {injuries.map(({ player, position, performance, status }, row) => (
                  // biome-ignore lint/suspicious/noArrayIndexKey: the rows of a table
                  <tr key={row}>
                    <td>{player}</td>
                    <td>{position}</td>
                    <td>{performance}</td>
                    <td>{status}</td>
                  </tr>
                ))}
              </tbody>
            </table>
          </section>
        ),
    )}
    {analysis && <p className={styles.analysis}>{analysis}</p>}
  </TitledCard>
);
