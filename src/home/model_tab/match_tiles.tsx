/*
 * Draws a row of two tiles for the matches of a model, whichever model it is: the caller supplies
 * the figure, its label and what a tap does. Matches beyond the second are left out, and missing
 * ones are replaced by buttons with a notice. A tile puts together the result chip, the teams with
 * their scores, the figure, and the league with the time.
 */
import { FootballStatus } from "../../core/match_status.ts";
import { formatDateWithToday } from "../../ui/format/date_text.ts";
import styles from "./match_tiles.module.css";
import type { AiModelMatchModel } from "./model_api.ts";

/**
 * Both the cut and the filling up use this: one match leaves 2 - 1 = 1 notice, three leave none,
 * as the difference is kept from going below 0.
 */
const places = 2;

interface MatchTilesProps {
  matches: readonly AiModelMatchModel[];
  /** What the figure of a match is called. */
  label: string;
  /**
   * Called while rendering; null leaves the figure blank above its label.
   */
  figureOf: (match: AiModelMatchModel) => number | string | null;
  onTap: (match: AiModelMatchModel) => void;
  /** On the place of a match that isn't there. */
  onTapBeside?: () => void;
}

/** The first two matches that a model puts forward, side by side. */
export const MatchTiles = ({ matches, onTapBeside, ...tile }: MatchTilesProps) => (
  <div className={styles.tiles}>
    {matches.slice(0, places).map((match, place) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: a match may be put forward twice
      <MatchTile key={place} match={match} {...tile} />
    ))}
    {Array.from({ length: Math.max(0, places - matches.length) }, (_, place) => (
      <button
        // biome-ignore lint/suspicious/noArrayIndexKey: all are alike
        key={`none ${place}`}
        type="button"
        className={styles.tile}
        disabled={!onTapBeside}
        onClick={onTapBeside}
      >
        <span className={styles.none}>暂无更多比赛</span>
      </button>
    ))}
  </div>
);

/**
 * The rest of the row's props is spread onto the tile, so what the row keeps for itself is omitted
 * here.
 */
type MatchTileProps = Omit<MatchTilesProps, "matches" | "onTapBeside"> & { match: AiModelMatchModel };

const MatchTile = ({ match, label, figureOf, onTap }: MatchTileProps) => (
  <button type="button" className={styles.tile} onClick={() => onTap(match)}>
    <HitResultChip match={match} />
    <span className={styles.middle}>
      <span className={styles.teams}>
        <Team name={match.homeName} score={match.homeScore90} />
        <Team name={match.guestName} score={match.guestScore90} />
      </span>
      <span className={styles.figure}>
        <b>{figureOf(match)}</b>
        {label}
      </span>
    </span>
    <span className={styles.match}>
      {match.leagueName} {formatDateWithToday(match.matchTime, "MM-dd HH:mm")}
    </span>
  </button>
);

/**
 * A score of null becomes a dash, but 0 is a real score and stays 0.
 */
const Team = ({ name, score }: { name: string; score: number | null }) => (
  <span className={styles.team}>
    <span>{name}</span>
    <span>{score ?? "-"}</span>
  </span>
);

/** Whether the model was right. */
function HitResultChip({ match: { status, hit, aiResult } }: { match: AiModelMatchModel }) {
  // Until the match is finished the chip says 待完赛, whatever hit holds. Afterwards the model's own
  // aiResult goes before the two standard texts, while data-hit still follows hit alone.
  const isOver = status === FootballStatus.finished;
  const isHit = isOver && hit === 1;
  return (
    <span className={styles.chip} data-hit={isHit}>
      {isOver ? aiResult || (isHit ? "命中赛果" : "未命中赛果") : "待完赛"}
    </span>
  );
}
