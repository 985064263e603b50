/*
 * Draws the header and the rows of a football table. A row looks up the zone of its rank, which
 * decides its tint, the line above it and its tag. Figures are printed as they came, and nothing
 * is added up here. A team that lost points also gets a button that explains why.
 */
import { showConfirmSheet } from "../../../ui/dialogs/confirm_sheet.tsx";
import { AppImage } from "../../../ui/images/app_image.tsx";
import { TeamLogoImage } from "../../../ui/images/logo_images.tsx";
import type { ConferenceStandingRowModel, QualifyingZoneModel } from "../standing_models.ts";
import styles from "./football_table.module.css";
import { lineAbove, tintOf, zoneOfRank } from "./zones.ts";

/**
 * Six columns, in the order of the cells in `FootballStandingRowView`; a change to one needs the
 * same in the other.
 */
export const FootballStandingHeaderRow = ({ label }: { label: string }) => (
  <div className={styles.head}>
    <span>{label}</span>
    <span>赛</span>
    <span>胜/平/负</span>
    <span>进/失</span>
    <span>净</span>
    <span>积分</span>
  </div>
);

interface FootballStandingRowViewProps {
  row: ConferenceStandingRowModel;
  /**
   * The zones of the whole group; the row finds its own.
   */
  zones: readonly QualifyingZoneModel[];
}

/** A team in the table of a football league or group. */
export function FootballStandingRowView({ row, zones }: FootballStandingRowViewProps) {
  // Rank 0 stands for no rank, and is looked up as -1 so that it doesn't match a zone from 0 to 0.
  // The rank cell is left blank for the same row.
  const zone = zoneOfRank(row.rank || -1, zones); // a zone may lack its ranks, too
  const { tag } = zone;
  // An empty reason leaves out the button. The sheet only informs: nothing here waits for its
  // answer.
  const { deductionExplainCn: reason } = row;
  return (
    <div className={styles.row} style={{ background: tintOf(zone.colour), borderTop: lineAbove(zone) }}>
      {tag && (
        <span className={styles.tag} style={{ background: tag.colour }}>
          {tag.text}
        </span>
      )}
      <div className={styles.cells}>
        <span className={styles.team}>
          <span>{row.rank || ""}</span>
          <TeamLogoImage src={row.teamLogo} width={22} />
          <span className={styles.name}>{row.teamName}</span>
        </span>
        <span>{row.totalCount}</span>
        <span>
          {row.winCount}/{row.drawCount}/{row.loseCount}
        </span>
        <span>
          {row.getScore}/{row.loseScore}
        </span>
        <span>{row.goalDifference}</span>
        <span className={styles.points}>{row.integral}</span>
        {reason && (
          <button
            type="button"
            aria-label="扣分说明"
            className={styles.notice}
            onClick={() =>
              showConfirmSheet({
                content: reason,
                cancelText: "我知道了",
                confirmText: "确定",
                minHeight: 120,
              })
            }
          >
            <AppImage
              className={styles.notice_icon}
              src="assets/images/common/alert/data_warning_notice.png"
              width={12}
            />
          </button>
        )}
      </div>
    </div>
  );
}
