/*
 * Connects football rounds to the shared schedule controller, frame and list. Here each round
 * carries its own header, so the header callback turns a round's index into its title and its
 * links to the neighbours. Those links and the title picker call the controller, which selects the
 * round and scrolls to it. Scrolling by hand also changes `selected`, and with it the header that
 * offers the links.
 */
import { FootballStatus } from "../../../core/match_status.ts";
import { useController } from "../../../kit/use_controller.tsx";
import { showOptionPicker } from "../../../ui/dialogs/option_picker.tsx";
import type { ScheduleRoundModel } from "../../schedule_models.ts";
import type { LeagueModel } from "../league_channels.ts";
import { fetchLeagueSchedule } from "../league_data_api.ts";
import { ScheduleRoundHeader } from "./schedule_bars.tsx";
import { ScheduleController, type ScheduleShape, stateOf } from "./schedule_controller.ts";
import { ScheduleFrame } from "./schedule_frame.tsx";
import { ScheduleList } from "./schedule_list.tsx";
import { ScheduleMatchRow } from "./schedule_match_row.tsx";
import { roundHeaderHeight } from "./schedule_scroll.ts";

/**
 * The header height cancels out in the controller's gap calculation, so a round it goes to begins
 * exactly at the upper edge, header included.
 */
const shape: ScheduleShape<ScheduleRoundModel> = {
  headerHeight: roundHeaderHeight,
  nameOf: ({ round }) => round || "其他",
  matchesOf: ({ list }) =>
    list.map(({ matchTime, status }) => ({ matchTime, state: stateOf(FootballStatus, status) })),
};

/** The rounds of a football season, each below its own header. */
export function LeagueScheduleTabView({ league, season }: { league: LeagueModel; season: string }) {
  const { leagueId } = league;
  // The controller is typed by round, and its tag includes the season's name because football has
  // no use for a season id here.
  const schedule = useController(
    ScheduleController<ScheduleRoundModel>,
    () => new ScheduleController(() => fetchLeagueSchedule(leagueId, season), shape),
    { tag: `football_${leagueId}_${season}` },
  );
  const { names, selected } = schedule;
  const header = (round: number) => {
    // Gives a handler only in the header of the selected round and only for a neighbour that
    // exists. With 38 rounds and round 0 selected, its header gets no previous link but a next one
    // to 1. Headers of other rounds get neither, which also disables their title.
    const goTo = (other: number) =>
      round === selected && other >= 0 && other < names.length ? () => schedule.goToRound(other) : undefined;
    return (
      <ScheduleRoundHeader
        title={names[round]!}
        onPrevious={goTo(round - 1)}
        onNext={goTo(round + 1)}
        onTitleTap={() => schedule.pickRound((offered) => showOptionPicker(offered, round))}
      />
    );
  };
  return (
    <ScheduleFrame schedule={schedule}>
      {(shown) => (
        <ScheduleList
          schedule={schedule}
          rounds={shown.map(({ list }) => list)}
          header={header}
          idOf={({ matchId }) => matchId}
        >
          {(match) => <ScheduleMatchRow match={match} />}
        </ScheduleList>
      )}
    </ScheduleFrame>
  );
}
