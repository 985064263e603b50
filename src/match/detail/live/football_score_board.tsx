/*
 * Shows the summary statistics of a football match as rings, bars and counts. Everything is looked
 * up by kind in one list through statOf, which fills the gaps, so the layout stays the same when a
 * statistic is missing. homeShareOf gives the home team's part of 1, and the guests get the rest.
 */
import { AppImage } from "../../../ui/images/app_image.tsx";
import { PercentRingView } from "../../../ui/painters/percent_ring.tsx";
import type { SideFacts } from "../match_facts.ts";
import { TechnicStatModel } from "./football_live_models.ts";
import styles from "./football_score_board.module.css";
import { homeShareOf } from "./technic_shares.ts";

const rings = [
  { kind: 43, title: "进攻" },
  { kind: 44, title: "危险进攻" },
  { kind: 14, title: "控球率" },
];

/** What is counted beside the bars. */
const counts = [
  { kind: 6, icon: "assets/images/match/event/match_event_corner.png", name: "角球" },
  { kind: 13, icon: "assets/images/match/event/match_event_red.png", name: "红牌" },
  { kind: 11, icon: "assets/images/match/event/match_event_yellow.png", name: "黄牌" },
];
/**
 * Copied first because reverse works in place and would turn the home side round too. Home lists
 * the kinds 6, 13, 11 before the bar and the guests 11, 13, 6 after it, so the two sides mirror
 * each other.
 */
const mirrored = [...counts].reverse();

const shotsOnTarget = 4;
const shotsOffTarget = 34;

interface FootballLiveScoreBoardProps {
  /** The statistics of the summary; none as long as nobody knows how the match stands in numbers. */
  top: readonly TechnicStatModel[];
  sides: readonly [SideFacts, SideFacts];
}

/** The match in numbers, home on the left. */
export function FootballLiveScoreBoard({ top, sides: [home, guest] }: FootballLiveScoreBoardProps) {
  const isUnknown = top.length === 0;
  // An empty list means that nothing is known, hence "-"; once there are some statistics, a
  // missing one counts as "0".
  const nothing = isUnknown ? "-" : "0";
  // If a kind comes twice, the last one counts.
  const statOf = (kind: number) =>
    top.findLast((stat) => stat.kind === kind) ??
    TechnicStatModel.create({ homeData: nothing, guestData: nothing });
  const [onTarget, offTarget] = [shotsOnTarget, shotsOffTarget].map(statOf) as [
    TechnicStatModel,
    TechnicStatModel,
  ];
  // The icons stand in the first block of shots and their numbers in the second, both built from
  // counts and mirrored, so a new kind appears in both and in the same order.
  return (
    <section className={styles.board} data-unknown={isUnknown}>
      <div className={styles.teams}>
        <TeamLogo side={home} />
        <span>{home.name}</span>
        <span className={styles.guest}>{guest.name}</span>
        <TeamLogo side={guest} />
      </div>
      <div className={styles.rings}>
        {rings.map(({ kind, title }) => {
          const stat = statOf(kind);
          const share = homeShareOf(stat);
          return (
            <figure key={kind}>
              <figcaption>{title}</figcaption>
              <span className={styles.home}>{stat.homeData}</span>
              <PercentRingView home={share} guest={1 - share} />
              <span>{stat.guestData}</span>
            </figure>
          );
        })}
      </div>
      <h3>射正球门</h3>
      <div className={styles.shots}>
        {counts.map((count) => (
          <CountIcon key={count.kind} {...count} />
        ))}
        <span className={styles.value}>{onTarget.homeData}</span>
        <TwoPartBar stat={onTarget} />
        <span className={styles.value}>{onTarget.guestData}</span>
        {mirrored.map((count) => (
          <CountIcon key={count.kind} {...count} />
        ))}
      </div>
      <h3>射偏球门</h3>
      <div className={styles.shots}>
        {counts.map(({ kind }) => (
          <span key={kind}>{statOf(kind).homeData}</span>
        ))}
        <span className={styles.value}>{offTarget.homeData}</span>
        <TwoPartBar stat={offTarget} />
        <span className={styles.value}>{offTarget.guestData}</span>
        {mirrored.map(({ kind }) => (
          <span key={kind}>{statOf(kind).guestData}</span>
        ))}
      </div>
    </section>
  );
}

const TeamLogo = ({ side }: { side: SideFacts }) => (
  <AppImage
    src={side.logo}
    placeholder="assets/images/common/placeholder/placeholder_team_logo.png"
    width={20}
    radius={10}
    fit="contain"
  />
);

const CountIcon = ({ icon, name }: { icon: string; name: string }) => (
  <span>
    <AppImage src={icon} width={16} alt={name} />
  </span>
);

function TwoPartBar({ stat }: { stat: TechnicStatModel }) {
  // The two grow factors add up to 1, so a share of 0.75 splits the bar's free space 3 to 1.
  const share = homeShareOf(stat);
  return (
    <div className={styles.bar}>
      <i style={{ flexGrow: share }} />
      <i style={{ flexGrow: 1 - share }} />
    </div>
  );
}
