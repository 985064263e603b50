/*
 * Shows a basketball series in a dialog: the teams with their standing on top, the games below.
 * The series comes from the tree's current items, so the dialog follows a reload of the tree while
 * it is open. The games come from a separately loaded schedule, but the series alone decides which
 * rows there are and in what order. A row closes the dialog's route and opens its match.
 */
import { useEffect } from "react";
import { MatchSportsType } from "../../core/match_sports_type.ts";
import { BasketballStatus } from "../../core/match_status.ts";
import type { ApiResponse } from "../../core/net/api_response.ts";
import { useRoute } from "../../kit/page_stack_view.tsx";
import { useEmitter } from "../../kit/use_emitter.ts";
import type { Shown } from "../../kit/use_shown.ts";
import { openMatch } from "../../pages/match_pages.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import { LoadingState } from "../../ui/page_states/loading_state.ts";
import { useLoaded } from "../../ui/page_states/use_loaded.ts";
import type { BasketballScheduleGroupModel, BasketballScheduleMatchModel } from "../schedule_models.ts";
import { type BracketItemModel, sidesOf } from "./basketball_items.ts";
import styles from "./series_detail_dialog.module.css";
import { showTieDialog, TieDialogFrame } from "./tie_dialog_frame.tsx";

/** Gives the season's matches, among them those of the series. */
export type LoadSchedule = () => Promise<ApiResponse<BasketballScheduleGroupModel[]>>;

interface SeriesDetailDialogProps {
  /**
   * Its vsId finds the series among the current items, and it is shown itself when they no longer
   * hold that id.
   */
  tapped: BracketItemModel;
  /** Those of the tree, which reloads below the dialog. */
  items: Shown<readonly BracketItemModel[]>;
  loadSchedule: LoadSchedule;
}

export const showSeriesDialog = (props: SeriesDetailDialogProps) =>
  showTieDialog(<SeriesDetailDialog {...props} />, "系列赛详情");

/** How a series stands, and its matches. */
function SeriesDetailDialog({ tapped, items, loadSchedule }: SeriesDetailDialogProps) {
  // Looks the series up anew when the items change, so that score and list of games don't stay as
  // they were at the tap.
  const item = useEmitter(items.changes, () => items.now.find(({ vsId }) => vsId === tapped.vsId)) ?? tapped;
  return (
    <TieDialogFrame
      teams={sidesOf(item)}
      noScore="- - -"
      note={item.isMulti === 1 ? "系列赛大比分" : undefined}
    >
      {item.matchIds.length === 0 ? (
        <p className={styles.hint}>暂无比赛安排</p>
      ) : (
        <SeriesGames item={item} loadSchedule={loadSchedule} />
      )}
    </TieDialogFrame>
  );
}

function SeriesGames({ item, loadSchedule }: { item: BracketItemModel; loadSchedule: LoadSchedule }) {
  // The effect below loads at first and again whenever the item is another object, as after a
  // reload of the tree, so that the games keep up with the standing above them.
  const schedule = useLoaded(loadSchedule);
  // biome-ignore lint/correctness/useExhaustiveDependencies: the matches come anew with the tree
  useEffect(() => void schedule.load(), [schedule, item]);
  if (schedule.state === LoadingState.loading) {
    return (
      <div className={styles.loading} role="status" aria-label="加载中">
        <AppImage src="assets/images/common/loading_a.gif" width={48} />
      </div>
    );
  }
  if (schedule.state === LoadingState.failure) {
    return (
      <button type="button" className={styles.retry} onClick={() => schedule.startOver()}>
        比赛加载失败，点击重试
      </button>
    );
  }
  // Flattens the groups into one list. Without data it is empty, and each row still appears, only
  // without teams and scores.
  const games = (schedule.data ?? []).flatMap(({ appTeamMatchInfo }) => appTeamMatchInfo);
  // Numbers follow the order of matchIds, so the second id is 第2场 even if the schedule lacks the
  // first. If an id occurs twice in the schedule, the later entry counts.
  return item.matchIds.map((id, index) => (
    <GameRow key={id} id={id} name={`第${index + 1}场`} game={games.findLast((game) => game.id === id)} />
  ));
}

interface GameRowProps {
  id: number;
  name: string;
  /** Missing when the schedule doesn't have it. */
  game?: BasketballScheduleMatchModel;
}

function GameRow({ id, name, game }: GameRowProps) {
  const route = useRoute();
  // Closes the route first and then opens the match. The id is enough for that, so a game missing
  // from the schedule can be opened too.
  const open = () => {
    route.close();
    void openMatch({ id, sportsId: MatchSportsType.basketball });
  };
  return (
    <button type="button" className={styles.game} onClick={open}>
      {game ? (
        <Game name={name} game={game} />
      ) : (
        <span className={styles.unknown}>{name} · 查看比赛详情</span>
      )}
      <AppImage src="assets/images/common/arrow/arrow_right.png" width={18} />
    </button>
  );
}

function Game({ name, game }: { name: string; game: BasketballScheduleMatchModel }) {
  const { statusId, matchTime, awayName, awayScore, homeName, homeScore } = game;
  // Before the start both scores show as a dash, even if the data already holds 0. Later only a
  // missing score does, and a real 0 stays 0.
  const isBefore = statusId === BasketballStatus.notStarted;
  const hasEnded = statusId === BasketballStatus.finished;
  const side = (team: string, mark: string, score: number | null, other: number | null) => {
    // A loser is marked only once the game has finished and both scores are known; 88 to 90 in a
    // running game marks nobody.
    const hasLost = hasEnded && score !== null && other !== null && score < other;
    return (
      <span className={styles.side}>
        <span className={`${styles.score} ${hasLost ? styles.lost : ""}`}>
          {isBefore ? "-" : (score ?? "-")}
        </span>
        <span className={styles.name}>
          {team || "待定"}
          {mark}
        </span>
      </span>
    );
  };
  // The away team stands on the left and the home team on the right. Each call passes its own
  // score first and the opponent's second, which the comparison for the loser relies on.
  return (
    <>
      {side(awayName, "（客）", awayScore, homeScore)}
      <span className={styles.middle}>
        <span>{name}</span>
        <span>{matchTime || "时间待定"}</span>
        {isBefore && <small>未开始</small>}
      </span>
      {side(homeName, "（主）", homeScore, awayScore)}
    </>
  );
}
