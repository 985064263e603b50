/*
 * Draws the starters of both teams on one pitch, the home team's half above the guests', with a
 * legend of the event icons below. Line-up and events both come from the controller, so they
 * belong to the same session. The starters are split into rows for each half, and each player's
 * marks are looked up by his id among the events. The header's switch hands the user's choice back
 * to the controller.
 */
import { assetUrl } from "../../../ui/images/asset_url.ts";
import { PageEmptyView } from "../../../ui/page_states/state_views.tsx";
import { eventKindName } from "../../list/event_kinds.ts";
import { PillSwitch } from "../cards/pill_switch.tsx";
import { PlayerAvatar } from "../cards/player_avatar.tsx";
import { firstTeamColour, secondTeamColour } from "../cards/side_colours.ts";
import { EventIcon } from "../live/event_icon.tsx";
import type { FootballEventModel } from "../live/football_live_models.ts";
import { type FootballLineupController, MatchLineupSessionType } from "./football_lineup_controller.ts";
import type { LineupPlayerModel, TeamLineup } from "./lineup_models.ts";
import styles from "./lineup_pitch.module.css";
import { averageAgeText, formationRows, formationText, worthText } from "./lineup_texts.ts";
import { legendKinds, marksOf } from "./player_marks.ts";

const pitch = "assets/images/match/common/match_football_ground.png";

const sessions = [
  { value: MatchLineupSessionType.prev, label: "上场" },
  { value: MatchLineupSessionType.current, label: "本场" },
];

/** Both teams as they stand on the pitch. */
export function LineupPitchView({ controller }: { controller: FootballLineupController }) {
  // Both follow the session, so with the previous line-up the events are empty and no player has
  // marks.
  const { shown, events } = controller;
  // Here both teams must fill their formation, while one is enough for the controller to count a
  // line-up as published. When just one of them does, the text for an empty line-up is shown
  // instead of the pitch.
  return (
    <section className={styles.starters}>
      <LineupPitchHeader controller={controller} />
      {shown && formationRows(shown.home).length > 0 && formationRows(shown.guest).length > 0 ? (
        <>
          <div className={styles.pitch} style={{ backgroundImage: `url("${assetUrl(pitch)}")` }}>
            <Bench name="主队教练" lineup={shown.home} />
            <Half lineup={shown.home} events={events} colour={firstTeamColour} />
            <div className={styles.middle}>
              <TeamFigures lineup={shown.home} />
              <TeamFigures lineup={shown.guest} />
            </div>
            <Half lineup={shown.guest} events={events} colour={secondTeamColour} isMirrored />
            <Bench name="客队教练" lineup={shown.guest} />
          </div>
          <ul className={styles.legend}>
            {legendKinds.map((kind) => (
              <li key={kind}>
                <EventIcon kind={kind} />
                {eventKindName(kind)}
              </li>
            ))}
          </ul>
        </>
      ) : (
        <div className={styles.nothing}>
          <PageEmptyView text="暂无阵容" topSpacing={50} />
        </div>
      )}
    </section>
  );
}

const LineupPitchHeader = ({ controller }: { controller: FootballLineupController }) => (
  <header>
    <h2>首发阵容</h2>
    <PillSwitch
      options={sessions}
      value={controller.session}
      onChange={(chosen) => controller.selectSession(chosen)}
    />
  </header>
);

/**
 * Without a coach's name the label goes too, but its span stays in place beside the formation.
 */
const Bench = ({ name, lineup }: { name: string; lineup: TeamLineup }) => (
  <div className={styles.bench}>
    <span>{lineup.coachName && `${name}: ${lineup.coachName}`}</span>
    <span>{formationText(lineup)}</span>
  </div>
);

/**
 * Either figure is an empty text when it isn't known.
 */
const TeamFigures = ({ lineup }: { lineup: TeamLineup }) => (
  <p>
    <span>{worthText(lineup)}</span>
    <span>{averageAgeText(lineup)}</span>
  </p>
);

interface HalfProps {
  lineup: TeamLineup;
  events: readonly FootballEventModel[];
  colour: string;
  /** The team plays upwards. */
  isMirrored?: boolean;
}

/**
 * Rows come goalkeeper first for both teams. Mirroring only adds a class and leaves that order
 * alone, so places and keys mean the same in both halves.
 */
const Half = ({ lineup, events, colour, isMirrored = false }: HalfProps) => (
  <div className={`${styles.half} ${isMirrored ? styles.mirrored : ""}`}>
    {formationRows(lineup).map((row, line) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: a line on the pitch, whoever plays there
      <div key={line} className={styles.row}>
        {row.map((player, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a place in the line
          <PitchPlayerMarker key={index} player={player} events={events} colour={colour} />
        ))}
      </div>
    ))}
  </div>
);

interface PitchPlayerMarkerProps {
  player: LineupPlayerModel;
  events: readonly FootballEventModel[];
  colour: string;
}

function PitchPlayerMarker({ player, events, colour }: PitchPlayerMarkerProps) {
  // An empty id gives no marks at all. Each of these is a kind of event that goes straight to its
  // icon, except the change, which also has a minute.
  const { card, goal, change } = marksOf(player.playerId, events);
  // The icon of a change stands even when its minute is empty. The rating's span is kept without a
  // rating too, under another class.
  return (
    <div className={styles.player}>
      <div className={styles.avatar}>
        <PlayerAvatar colour={colour} photo={player.playerLogo} number={player.number} />
        {card && <Badge kind={card} place={styles.card} size={6} />}
        {goal && <Badge kind={goal} place={styles.goal} />}
        {change && (
          <span className={styles.change}>
            {change.minute && `${change.minute}′`}
            <Badge kind={change.kind} />
          </span>
        )}
      </div>
      <b>{player.nameCn}</b>
      <span className={player.rating ? styles.rating : styles.unrated}>{player.rating}</span>
    </div>
  );
}

/**
 * The badge of a change gets no place of its own, because the span around it has one already.
 */
const Badge = ({ kind, place = "", size = 10 }: { kind: number; place?: string; size?: number }) => (
  <i className={`${styles.badge} ${place}`}>
    <EventIcon kind={kind} size={size} />
  </i>
);
