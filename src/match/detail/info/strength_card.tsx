import { TitledCard } from "../cards/card.tsx";
import { TeamHeading } from "../cards/team_heading.tsx";
import { BulletList } from "./bullet_list.tsx";
import styles from "./strength_card.module.css";
import type { TeamInfo } from "./team_info.ts";

/** What each team is good at. */
export const MatchInfoTwoTeamLists = ({ teams }: { teams: readonly [TeamInfo, TeamInfo] }) => (
  <TitledCard title="实力解读">
    {teams.map(
      ({ side, news }, index) =>
        news.length > 0 && (
          // biome-ignore lint/suspicious/noArrayIndexKey: the teams keep their places
          <section key={index} className={styles.team}>
            <TeamHeading team={side} />
            <BulletList lines={news} colour="var(--brand)" />
          </section>
        ),
    )}
  </TitledCard>
);
