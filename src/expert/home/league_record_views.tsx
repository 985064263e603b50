import type { openExpertLeagues, openLeaguePlans } from "../../pages/expert_pages.ts";
import { formatCountWan } from "../../ui/format/numbers.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import { ExpertAvatarImage, LeagueLogoImage } from "../../ui/images/logo_images.tsx";
import type { ExpertLeagueRecordModel } from "./expert_home_models.ts";
import styles from "./league_record_views.module.css";

export type ExpertInBrief = ReturnType<typeof openExpertLeagues.read>;
export type LeagueOfExpert = ReturnType<typeof openLeaguePlans.read>;

/** Digits are large, and what stands behind them is small. */
const Figure = ({ text }: { text: string }) => (
  <span className={styles.figure}>
    {text.split(/(\d+(?:\.\d+)?)/).map((part, index) =>
      // biome-ignore lint/suspicious/noArrayIndexKey: a part is known by its place
      index % 2 === 1 ? <b key={index}>{part}</b> : part,
    )}
  </span>
);

interface ExpertPageViewProps {
  league: ExpertLeagueRecordModel;
  onTap: () => void;
}

/** How an expert did in a league. */
export const LeagueRecordRow = ({ league, onTap }: ExpertPageViewProps) => (
  <button type="button" className={styles.card} onClick={onTap}>
    <span className={styles.league}>
      <LeagueLogoImage src={league.leagueLogo} diameter={36} />
      <span className={styles.name}>{league.leagueName}</span>
      <AppImage src="assets/images/expert/expert_rank_arrow_right.png" width={16} />
    </span>
    <span className={styles.figures}>
      <span>
        <Figure text={league.content} />
        方案数
      </span>
      <span data-is="rate">
        <Figure text={league.hitRatio} />
        命中率
      </span>
    </span>
  </button>
);

/** The expert, and beside it how it did in the league that the list below is about. */
export const ExpertLeagueRankRow = ({ record }: { record: LeagueOfExpert }) => (
  <header className={styles.head}>
    <div>
      <ExpertAvatarImage src={record.userLogo} diameter={42} />
      <span className={styles.lines}>
        <b>{record.userName}</b>
        粉丝 {formatCountWan(record.fansCnt)}
      </span>
    </div>
    <div>
      <span className={styles.rate}>
        <Figure text={record.hitRatio} />
      </span>
      <span className={styles.lines}>
        <b>{record.leagueName}</b>
        {record.content}
      </span>
    </div>
  </header>
);
