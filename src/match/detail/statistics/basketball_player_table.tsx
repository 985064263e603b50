/*
 * Draws the table of what basketball players did, one team at a time. The chosen segment selects
 * the lines and the shirt picture together, and each line becomes a row whose cells come from one
 * list of columns. That list also makes the header and sets the width of the single cell for a
 * player who didn't play, so the three can't drift apart. Values that weren't told show as dashes,
 * which keeps them distinct from a real zero.
 */
import { useState } from "react";
import { AppImage } from "../../../ui/images/app_image.tsx";
import { SegmentedCard } from "../cards/card.tsx";
import { Sideways } from "../cards/sideways.tsx";
import type { SideFacts } from "../match_facts.ts";
import type { BasketballPlayerTechnicModel } from "./basketball_player_models.ts";
import styles from "./basketball_player_table.module.css";

type Line = BasketballPlayerTechnicModel;

/**
 * `??` replaces only null, so 0 points reads 0 and unknown points read "--"; `||` would turn both
 * into dashes.
 */
const single = (value: number | null) => value ?? "--";
/**
 * Each half falls back by itself: 3 made of an unknown number reads "3/-", and with both unknown
 * it reads "-/-".
 */
const pair = (made: number | null, tried: number | null) => `${made ?? "-"}/${tried ?? "-"}`;

/**
 * The order here is the order on screen, and titles are keys, so they must differ. Time and "+/-"
 * are texts, where empty means unknown: "32" reads "32′" and "" reads "--", while a "+/-" of "0"
 * is shown, since a text that isn't empty counts as true.
 */
const columns: readonly { title: string; textOf: (line: Line) => string | number }[] = [
  { title: "时间", textOf: ({ minutesPlayed }) => (minutesPlayed ? `${minutesPlayed}′` : "--") },
  { title: "得分", textOf: ({ points }) => single(points) },
  { title: "篮板", textOf: ({ rebounds }) => single(rebounds) },
  { title: "助攻", textOf: ({ assists }) => single(assists) },
  { title: "投篮", textOf: (line) => pair(line.fieldGoalsScored, line.fieldGoalsTotal) },
  { title: "三分", textOf: (line) => pair(line.threePointsScored, line.threePointsTotal) },
  { title: "罚球", textOf: (line) => pair(line.freeThrowsScored, line.freeThrowsTotal) },
  { title: "前板", textOf: ({ offensiveRebounds }) => single(offensiveRebounds) },
  { title: "后板", textOf: ({ defensiveRebounds }) => single(defensiveRebounds) },
  { title: "抢断", textOf: ({ steals }) => single(steals) },
  { title: "盖帽", textOf: ({ blocks }) => single(blocks) },
  { title: "失误", textOf: ({ turnovers }) => single(turnovers) },
  { title: "犯规", textOf: ({ personalFouls }) => single(personalFouls) },
  { title: "+/-", textOf: ({ bpm }) => bpm || "--" },
];

const picture = (name: string) => `assets/images/match/common/match_bas_${name}.png`;
/**
 * Shared by the legend and the rows, so that the mark explained is the mark used.
 */
const onCourt = picture("ground_on");

interface BasketballPlayerStatsViewProps {
  /** The away team first. */
  sides: readonly [SideFacts, SideFacts];
  awayLines: readonly Line[];
  homeLines: readonly Line[];
}

/** Everything that the players of one team have done, a line for each. */
export function BasketballPlayerStatsView({ sides, awayLines, homeLines }: BasketballPlayerStatsViewProps) {
  // An index into `sides`: 0 is the away team, which stands first there. The lines and the shirt
  // below rely on that order too.
  const [team, setTeam] = useState(0);
  // Goes to the rows and the legend alike, so the legend shows the shirt of the team on display.
  const shirt = picture(team === 0 ? "clothes_away" : "clothes_home");
  return (
    <SegmentedCard titles={sides.map(({ name }) => name)} selected={team} onSelect={setTeam}>
      <Sideways>
        <table className={styles.table}>
          <thead>
            <tr>
              <th>球员</th>
              {columns.map(({ title }) => (
                <th key={title}>{title}</th>
              ))}
            </tr>
          </thead>
          <tbody>
            {(team === 0 ? awayLines : homeLines).map((line, index) => (
              // biome-ignore lint/suspicious/noArrayIndexKey: nothing else tells two players without a name apart
              <PlayerLine key={index} line={line} shirt={shirt} />
            ))}
          </tbody>
        </table>
      </Sideways>
      <p className={styles.legend}>
        <AppImage src={shirt} width={15} height={12} />
        首发球员
        <AppImage src={onCourt} width={15} height={12} />
        在场球员
      </p>
    </SegmentedCard>
  );
}

/**
 * Only a `first` of exactly 1 gives the plain shirt; with null the player wears the team's, as a
 * starter does. The court mark needs a `played` of exactly 0, so null leaves it out. Minutes of
 * "0" replace all 14 cells by one across them, while empty minutes keep the cells and show "--"
 * for the time.
 */
const PlayerLine = ({ line, shirt }: { line: Line; shirt: string }) => (
  <tr>
    <th scope="row">
      <div className={styles.player}>
        <span className={styles.shirt}>
          <AppImage src={line.first === 1 ? picture("clothes_normal") : shirt} width={20} height={16} />
          <i>{line.shirtNumber}</i>
          {line.played === 0 && <AppImage src={onCourt} width={11} alt="在场" className={styles.on_court} />}
        </span>
        <span className={styles.name}>{line.playerName}</span>
      </div>
    </th>
    {line.minutesPlayed === "0" ? (
      <td colSpan={columns.length}>
        <span className={styles.absent}>未上场</span>
      </td>
    ) : (
      columns.map(({ title, textOf }) => <td key={title}>{textOf(line)}</td>)
    )}
  </tr>
);
