/*
 * Draws two cards of running text from the editors: the data of the match and their forecast. The
 * forecast can add a picture with both logos and the expected score, taken from the teams and not
 * from the text.
 */
import { assetUrl } from "../../../ui/images/asset_url.ts";
import { TeamLogoImage } from "../../../ui/images/logo_images.tsx";
import { TitledCard } from "../cards/card.tsx";
import type { SideFacts } from "../match_facts.ts";
import styles from "./remark_cards.module.css";
import type { TeamInfo } from "./team_info.ts";

export const MatchInfoTextItem = ({ text }: { text: string }) => (
  <TitledCard title="赛事数据">
    <p className={styles.text}>{text}</p>
  </TitledCard>
);

interface MatchInfoTeamTextItemProps {
  text: string;
  /**
   * The score is drawn only if both teams have one: "2" and "1" give 2-1, "2" and "" leave just
   * the text.
   */
  teams: readonly [TeamInfo, TeamInfo];
}

/** What the editors expect, with the score if they name one. */
export const MatchInfoTeamTextItem = ({ text, teams: [left, right] }: MatchInfoTeamTextItemProps) => (
  <TitledCard title="赛事预测">
    <p className={styles.text}>{text}</p>
    {left.score && right.score && (
      <div className={styles.forecast} style={{ backgroundImage: `url("${assetUrl(background)}")` }}>
        <Team side={left.side} />
        <b>
          {left.score}-{right.score}
        </b>
        <Team side={right.side} />
      </div>
    )}
  </TitledCard>
);

/**
 * Stands below the component that uses it, which works because it is read when the card is drawn,
 * after the module has run.
 */
const background = "assets/images/match/common/match_info_forecast_bg.png";

const Team = ({ side: { logo, name } }: { side: SideFacts }) => (
  <div className={styles.team}>
    <TeamLogoImage src={logo} width={70} />
    {name}
  </div>
);
