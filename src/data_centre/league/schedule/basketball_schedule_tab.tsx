/*
 * Connects basketball schedule data to the shared schedule controller, frame and list. The shape
 * tells the controller how to read a group, and the controller loads the groups and tracks which
 * one is in view. Scrolling changes `selected`, which renames the pinned bar. Choosing a group
 * from that bar goes back through the controller, which scrolls the list to it.
 */
import { BasketballStatus } from "../../../core/match_status.ts";
import { useController } from "../../../kit/use_controller.tsx";
import type { BasketballScheduleGroupModel } from "../../schedule_models.ts";
import { fetchBasketballLeagueSchedule } from "../league_data_api.ts";
import { ScheduleGroupBar } from "./schedule_bars.tsx";
import { ScheduleController, type ScheduleShape, stateOf } from "./schedule_controller.ts";
import { ScheduleFrame } from "./schedule_frame.tsx";
import { ScheduleList } from "./schedule_list.tsx";
import { BasketballScheduleMatchRow } from "./schedule_match_row.tsx";
import styles from "./schedule_tabs.module.css";
import { showStagePicker } from "./stage_picker.tsx";

/**
 * With a header height of 0, the controller stops a round `roundHeaderHeight` below the upper edge
 * when it goes there, which leaves room for the pinned bar.
 */
const shape: ScheduleShape<BasketballScheduleGroupModel> = {
  headerHeight: 0,
  nameOf: ({ kindName }) => kindName || "其他",
  // Keeps the order and number of the matches, since the controller computes scroll positions from
  // a match's index and the count per group.
  matchesOf: ({ appTeamMatchInfo }) =>
    appTeamMatchInfo.map(({ matchTime, statusId }) => ({
      matchTime,
      state: stateOf(BasketballStatus, statusId),
    })),
};

/** The matches of a basketball season in one list; the bar above it names the part in view. */
export function BasketballScheduleTabView({ leagueId, seasonId }: { leagueId: number; seasonId: string }) {
  // The tag joins sport, league and season, so that schedules of different seasons are told apart.
  const schedule = useController(
    ScheduleController<BasketballScheduleGroupModel>,
    () => new ScheduleController(() => fetchBasketballLeagueSchedule(leagueId, seasonId), shape),
    { tag: `basketball_${leagueId}_${seasonId}` },
  );
  // `names` is empty until the groups are loaded, which is why the label below falls back to an
  // empty string.
  const { names, selected } = schedule;
  return (
    <ScheduleFrame schedule={schedule}>
      {(shown) => (
        <>
          <div className={styles.pinned}>
            <ScheduleGroupBar
              label={names[selected] ?? ""}
              onTap={() => schedule.pickRound((offered) => showStagePicker(offered, selected))}
            />
          </div>
          <ScheduleList
            schedule={schedule}
            rounds={shown.map((group) => group.appTeamMatchInfo)}
            idOf={({ id }) => id}
          >
            {(match) => <BasketballScheduleMatchRow match={match} />}
          </ScheduleList>
        </>
      )}
    </ScheduleFrame>
  );
}
