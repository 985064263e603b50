/*
 * Draws the card that a tie's dialog shows, and opens such dialogs with a common barrier. The
 * caller passes finished values: two teams in left-to-right order, a note and the matches as
 * children, which scroll on their own below the head. Nothing is worked out here except which text
 * stands for a missing name or score.
 */
import type { ReactNode } from "react";
import { useRoute } from "../../kit/page_stack_view.tsx";
import { AppImage } from "../../ui/images/app_image.tsx";
import { ScrollArea } from "../../ui/lists/scroll_area.tsx";
import { showAppDialog } from "../../ui/overlay/app_overlays.tsx";
import { TeamLogo } from "../team_logo.tsx";
import styles from "./tie_dialog_frame.module.css";

interface TieHeadTeam {
  name: string;
  logo: string;
  /** Null before anything was played. */
  score: number | null;
  /**
   * Marks both the team and its score, whereas isBehind marks the score alone, as a team that
   * trails may still go on.
   */
  hasLost?: boolean;
  /** So far. */
  isBehind?: boolean;
}

interface TieDialogFrameProps {
  teams: readonly [TieHeadTeam, TieHeadTeam];
  /** In place of scores. */
  noScore: string;
  /** What the scores count. */
  note?: ReactNode;
  /** The matches. */
  children: ReactNode;
}

export const showTieDialog = (content: ReactNode, label: string) =>
  showAppDialog(content, { barrierColour: "rgb(0 0 0 / 57%)", label });

/** A card over the tree: who meets in a tie and how it stands, above its matches. */
export function TieDialogFrame({ teams, noScore, note, children }: TieDialogFrameProps) {
  const route = useRoute();
  // The text in place of scores needs both to be null; if only one is, the pair still shows, such
  // as 2 - -.
  const [left, right] = teams;
  return (
    <div className={styles.card}>
      <div className={styles.head}>
        <HeadTeam {...left} />
        <div>
          <div className={styles.score}>
            {left.score === null && right.score === null ? (
              noScore
            ) : (
              <>
                <HeadScore {...left} /> - <HeadScore {...right} />
              </>
            )}
          </div>
          {note && <div className={styles.note}>{note}</div>}
        </div>
        <HeadTeam {...right} />
      </div>
      <ScrollArea>{children}</ScrollArea>
      <button type="button" aria-label="关闭" className={styles.close} onClick={() => route.close()}>
        <AppImage src="assets/images/common/close_black.png" width={14} />
      </button>
    </div>
  );
}

/**
 * Without hasLost React leaves the data-lost attribute out altogether, while false would be
 * written as the text "false".
 */
const HeadTeam = ({ name, logo, hasLost }: TieHeadTeam) => (
  <div className={styles.team} data-lost={hasLost}>
    <TeamLogo name={name} logo={logo} width={44} />
    <span>{name || "待定"}</span>
  </div>
);

const HeadScore = ({ score, hasLost, isBehind }: TieHeadTeam) => (
  <span className={hasLost || isBehind ? styles.lower : ""}>{score ?? "-"}</span>
);
