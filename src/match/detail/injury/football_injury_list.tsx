/*
 * Shows the missing players of a football line-up in two columns, for the injury tab and for the
 * space below the line-up. Home stands on the left here, so it takes the first team's colour,
 * where basketball gives that to the guests. Each player's kind becomes the path of an icon, and
 * an empty path leaves the icon out.
 */
import { PlayerRow, TwoColumns } from "../cards/player_row.tsx";
import { firstTeamColour, secondTeamColour } from "../cards/side_colours.ts";
import type { FootballLineupModel, SuspendedPlayerModel } from "../lineup/lineup_models.ts";
import { AbsenceIcon } from "./absence_icon.tsx";
import styles from "./football_injury_list.module.css";
import { NoInjuryPlaceholder } from "./no_injury_placeholder.tsx";

interface FootballInjuryListViewProps {
  lineup: FootballLineupModel;
  /** With more room behind each player, as below the line-up. */
  isSpaced?: boolean;
}

/** Who is injured or suspended in a football match, the home team on the left. */
export const FootballInjuryListView = ({
  lineup: { home, guest },
  isSpaced = false,
}: FootballInjuryListViewProps) => (
  <div className={styles.players} data-spaced={isSpaced}>
    <TwoColumns
      left={<Column players={home.suspended} />}
      right={<Column players={guest.suspended} isAway />}
    />
  </div>
);

/**
 * The line-up tab asks this before it draws its card. The injury tab doesn't ask, so there both
 * columns may hold placeholders.
 */
export const hasSuspended = ({ home, guest }: FootballLineupModel): boolean =>
  home.suspended.length + guest.suspended.length > 0;

const Column = ({ players, isAway = false }: { players: SuspendedPlayerModel[]; isAway?: boolean }) =>
  players.length === 0 ? (
    <NoInjuryPlaceholder isAway={isAway} />
  ) : (
    players.map((player, index) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: nothing else tells two players without a name apart
      <SuspendedPlayerRow key={index} player={player} colour={isAway ? secondTeamColour : firstTeamColour} />
    ))
  );

const SuspendedPlayerRow = ({ player, colour }: { player: SuspendedPlayerModel; colour: string }) => (
  <PlayerRow
    colour={colour}
    photo={player.photo}
    number={player.number}
    name={player.nameChs}
    mark={
      <span className={styles.icon}>
        <AbsenceIcon asset={suspensionIconAsset(player.kind)} />
      </span>
    }
    details={`${player.position} ${player.reason}`}
  />
);

const noPicture = 99;
/**
 * These kinds aren't the types of the basketball card: there 1 has the "treat" picture, here it
 * has the "injury" one.
 */
const injuries = [0, 1, 2];

function suspensionIconAsset(kind: number): string {
  // Has to come first, as 99 would otherwise end up with the "treat" picture like every other kind
  // outside the list, such as 3.
  if (kind === noPicture) return "";
  return `assets/images/match/event/match_event_${injuries.includes(kind) ? "injury" : "treat"}.png`;
}
