/*
 * Decides what a tap on a tie does and draws the dialog for a tie of several matches. The tapped
 * slot goes through matchesToOpen, and the result becomes no handler, a jump to the single match,
 * or a dialog. The dialog keeps the tapped matches but looks each one up again in the live tree,
 * then turns them into legs and totals, so scores move while it is open. A tap on a leg closes the
 * dialog and opens that match.
 */
import { MatchSportsType } from "../../core/match_sports_type.ts";
import { useRoute } from "../../kit/page_stack_view.tsx";
import { useEmitter } from "../../kit/use_emitter.ts";
import type { Shown } from "../../kit/use_shown.ts";
import { openMatch } from "../../pages/match_pages.ts";
import { formatDateWithToday } from "../../ui/format/date_text.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import type { ScheduleMatchModel } from "../schedule_models.ts";
import { type KnockoutBracketModel, type KnockoutSlotModel, matchIn } from "./bracket_model.ts";
import styles from "./tie_dialog.module.css";
import { showTieDialog, TieDialogFrame } from "./tie_dialog_frame.tsx";
import { legsOf, matchesToOpen, type TieLeg, type TieTeam, totalsOf } from "./tie_legs.ts";

const openFootball = ({ matchId }: ScheduleMatchModel) =>
  openMatch({ id: matchId, sportsId: MatchSportsType.football });

type ShownTree = Shown<KnockoutBracketModel | null>;

/** A tap on a tie of a cup opens its match, or shows its matches when there are several. */
export function tapOnTie(
  slot: KnockoutSlotModel,
  isBestOf: boolean,
  tree: ShownTree,
): (() => void) | undefined {
  const matches = matchesToOpen(slot);
  const [first] = matches;
  // With no match to open the caller gets undefined instead of a handler, so it can tell that the
  // tie does not react to taps.
  if (!first) return undefined;
  if (matches.length === 1) return () => openFootball(first);
  // Three or more matches count as a series even when the caller says otherwise; two matches are
  // added up by goals unless isBestOf is set.
  const countsWins = isBestOf || matches.length >= 3;
  return () =>
    showTieDialog(<TieDetailDialog tapped={matches} tree={tree} countsWins={countsWins} />, "对阵详情");
}

interface TieDetailDialogProps {
  tapped: readonly ScheduleMatchModel[];
  /** Reloads below the dialog. */
  tree: ShownTree;
  countsWins: boolean;
}

function TieDetailDialog({ tapped, tree, countsWins }: TieDetailDialogProps) {
  const model = useEmitter(tree.changes, () => tree.now);
  // The tree may be null or may no longer hold a match; the tapped copy then stands in, so the
  // list never shrinks and matches[0] below exists.
  const matches = tapped.map((match) => (model && matchIn(model, match.matchId)) ?? match);
  const legs = legsOf(matches);
  const { a, b, hasResult } = totalsOf(legs, countsWins);
  const { homeName, homeLogo, guestName, guestLogo } = matches[0]!;
  // Totals are 0 and 0 when no leg counts yet; null keeps that from reading as a goalless draw and
  // lets the frame show VS.
  const score = (total: number) => (hasResult ? total : null);
  return (
    <TieDialogFrame
      teams={[
        { name: homeName, logo: homeLogo, score: score(a), isBehind: a < b },
        { name: guestName, logo: guestLogo, score: score(b), isBehind: b < a },
      ]}
      noScore="VS"
      note={countsWins && <span className={styles.series}>BO3</span>}
    >
      {legs.map((leg) => (
        <LegRow key={leg.match.matchId} leg={leg} />
      ))}
    </TieDialogFrame>
  );
}

function LegRow({ leg }: { leg: TieLeg }) {
  const route = useRoute();
  const { match, a, b } = leg;
  const open = () => {
    route.close();
    void openFootball(match);
  };
  // The test is against null, so extra time that ended 0-0 still shows as 加0-0; the false entries
  // are filtered out before joining.
  const extra = [
    a.extra !== null && b.extra !== null && `加${a.extra}-${b.extra}`,
    a.penalties !== null && b.penalties !== null && `点球${a.penalties}-${b.penalties}`,
  ].filter(Boolean);
  return (
    <button type="button" className={styles.leg} onClick={open}>
      <LegScoreCell leg={leg} team="a" />
      <span className={styles.middle}>
        {formatDateWithToday(match.matchTime, "MM/dd HH:mm") || match.matchTime || "--/-- --:--"}
        {extra.length > 0 && <div className={styles.extra}>{extra.join("  ")}</div>}
      </span>
      <LegScoreCell leg={leg} team="b" />
      <AppImage src="assets/images/common/arrow/arrow_right.png" width={20} />
    </button>
  );
}

function LegScoreCell({ leg, team }: { leg: TieLeg; team: TieTeam }) {
  // A leg that is drawn or not finished has no winner, so neither side is marked as the loser.
  const hasLost = leg.winner !== null && leg.winner !== team;
  return (
    <span className={`${styles.score} ${hasLost ? styles.lost : ""}`}>
      {leg[team].main ?? "-"}
      {leg.atHome === team && <span className={styles.home}>（主）</span>}
    </span>
  );
}
