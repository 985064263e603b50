/*
 * Draws two cards that set the teams against each other, the away team on the left. The first
 * turns each statistic into a pair of bars, measured by the raw values but labelled with the
 * separate display texts. The second shows the leading players, and only in the rows where both
 * teams have one. The check for whether there are leaders runs the same filter as that card, so a
 * caller who asks it first won't draw an empty one.
 */
import { parseIntOrZero } from "../../../core/json/schema.ts";
import { AppImage } from "../../../ui/images/app_image.tsx";
import type { BasketballStatCompareModel } from "../basketball_match_detail.ts";
import { TitledCard } from "../cards/card.tsx";
import { ComparedBars } from "../cards/compared_bars.tsx";
import type { SideFacts } from "../match_facts.ts";
import type { BasketballPlayerBriefModel, BasketballTopPlayersPair } from "./basketball_player_models.ts";
import styles from "./basketball_stat_cards.module.css";

interface BasketballStatCompareViewProps {
  sides: readonly [SideFacts, SideFacts];
  statistics: readonly BasketballStatCompareModel[];
}

/** Both teams compared. */
export const BasketballStatCompareView = ({ sides, statistics }: BasketballStatCompareViewProps) => (
  <TitledCard title="详细数据" sides={sides}>
    <div className={styles.bars}>
      {statistics.map((statistic) => (
        <StatRow key={statistic.name} statistic={statistic} />
      ))}
    </div>
  </TitledCard>
);

/**
 * Shares are parts of the sum: 30 at home and 10 away give 0.75 and 0.25. With equal values
 * neither side leads.
 */
function StatRow({ statistic }: { statistic: BasketballStatCompareModel }) {
  const { name, homeVis, awayVis } = statistic;
  // Without its sign, so that a negative value can't make a share negative or bring the sum to
  // zero: -5 and 5 give a half each.
  const home = Math.abs(parseIntOrZero(statistic.home));
  const away = Math.abs(parseIntOrZero(statistic.away));
  // A zero is answered before the division, for two zeros would give 0/0, which is NaN. Any other
  // value makes the sum positive.
  const shareOf = (value: number) => (value === 0 ? 0 : value / (home + away));
  return (
    <ComparedBars
      name={name}
      left={{ text: awayVis, share: shareOf(away), leads: away > home }}
      right={{ text: homeVis, share: shareOf(home), leads: home > away }}
    />
  );
}

/**
 * `as const` keeps the members as literal types, so each can index both the pair's players and the
 * number compared within a player.
 */
const leaderRows = [
  { member: "points", label: "得分" },
  { member: "rebounds", label: "篮板" },
  { member: "assists", label: "助攻" },
] as const;

/**
 * Builds the rows in the fixed order of points, rebounds and assists. An empty array from
 * `flatMap` drops a row: if the home team has no leader in assists, two rows are left.
 */
const comparableRows = ({ homePlayerInfo, awayPlayerInfo }: BasketballTopPlayersPair) =>
  leaderRows.flatMap(({ member, label }) => {
    const [away, home] = [awayPlayerInfo[member], homePlayerInfo[member]];
    return away && home ? [{ member, label, away, home }] : [];
  });

/**
 * False for null as well as for a pair without one complete row. As a type guard it also lets the
 * caller pass the pair on without a null check of its own.
 */
export const hasLeaders = (pair: BasketballTopPlayersPair | null): pair is BasketballTopPlayersPair =>
  pair !== null && comparableRows(pair).length > 0;

interface BasketballKeyDataViewProps {
  sides: readonly [SideFacts, SideFacts];
  players: BasketballTopPlayersPair;
}

/** The best scorer, rebounder and passer of each team. */
export const BasketballKeyDataView = ({ sides, players }: BasketballKeyDataViewProps) => (
  <TitledCard title="关键数据" sides={sides}>
    <div className={styles.leaders}>
      {comparableRows(players).map(({ member, label, away, home }) => (
        <div key={member} className={styles.leader_row}>
          <Leader player={away} />
          <Value value={away[member]} isBest={away[member] > home[member]} colour="var(--brand)" />
          <span>{label}</span>
          <Value value={home[member]} isBest={home[member] > away[member]} colour="var(--blue)" />
          <Leader player={home} isMirrored />
        </div>
      ))}
    </div>
  </TitledCard>
);

interface LeaderProps {
  player: BasketballPlayerBriefModel;
  isMirrored?: boolean;
}

/**
 * An empty shirt number leaves out the whole "号" label, while "0" is a text with content and is
 * shown.
 */
const Leader = ({ player, isMirrored = false }: LeaderProps) => (
  <div className={`${styles.leader} ${isMirrored ? styles.mirrored : ""}`}>
    <AppImage
      src={player.logo}
      placeholder="assets/images/common/placeholder/placeholder_player_logo.png"
      width={30}
      radius={15}
    />
    <p>
      <b>{player.playerName}</b>
      {player.shirtNumber && <span>{player.shirtNumber}号</span>}
    </p>
  </div>
);

/**
 * Coloured only when strictly better, so at 20 to 20 both numbers stay plain.
 */
const Value = ({ value, isBest, colour }: { value: number; isBest: boolean; colour: string }) => (
  <b className={styles.value} style={isBest ? { color: "#fff", background: colour } : undefined}>
    {value}
  </b>
);
