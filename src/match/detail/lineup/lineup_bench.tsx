/*
 * Lists the substitutes of both teams in two columns, home on the left, each with his rating and
 * what he did in the match. The marks are worked out from the events for each row; for a previous
 * line-up the events are empty, so those rows have none.
 */
import { PlayerRow, TwoColumns } from "../cards/player_row.tsx";
import { firstTeamColour, secondTeamColour } from "../cards/side_colours.ts";
import { EventIcon } from "../live/event_icon.tsx";
import type { FootballEventModel } from "../live/football_live_models.ts";
import styles from "./lineup_bench.module.css";
import type { FootballLineupModel, LineupPlayerModel } from "./lineup_models.ts";
import { marksOf } from "./player_marks.ts";

interface LineupBenchViewProps {
  lineup: FootballLineupModel;
  events: readonly FootballEventModel[];
}

/** The substitutes of both teams. */
export function LineupBenchView({ lineup: { home, guest }, events }: LineupBenchViewProps) {
  // Players without an id take their index as key, since empty ids would all be the same key.
  const rows = (players: readonly LineupPlayerModel[], colour: string) =>
    players.map((player, index) => (
      <BenchPlayerRow key={player.playerId || index} player={player} events={events} colour={colour} />
    ));
  return <TwoColumns left={rows(home.bench, firstTeamColour)} right={rows(guest.bench, secondTeamColour)} />;
}

interface BenchPlayerRowProps {
  player: LineupPlayerModel;
  events: readonly FootballEventModel[];
  colour: string;
}

function BenchPlayerRow({ player, events, colour }: BenchPlayerRowProps) {
  // The first mark never repeats the change, as marksOf leaves that event out of it.
  const { first, change } = marksOf(player.playerId, events);
  // A change is shown only with its minute, such as 60′, whereas the pitch shows its icon even
  // without one. An empty rating draws no box.
  return (
    <PlayerRow
      colour={colour}
      photo={player.playerLogo}
      number={player.number}
      name={player.nameCn}
      mark={
        change?.minute && (
          <span className={styles.change}>
            <EventIcon kind={change.kind} size={12} />
            {change.minute}′
          </span>
        )
      }
      details={player.positionName}
    >
      {player.rating && (
        <span className={styles.rating} style={{ background: colour }}>
          {player.rating}
        </span>
      )}
      {first && <EventIcon kind={first} size={12} />}
    </PlayerRow>
  );
}
