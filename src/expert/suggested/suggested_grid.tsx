/*
 * Shows the current batch of suggested experts as cells that can be ticked, with the buttons for
 * the next batch and for following. Both parts have to be given the same controller, since the
 * buttons act on the batch and the ticks that the grid shows.
 */
import { AppImage } from "../../ui/images/app_image.tsx";
import { ExpertAvatarImage } from "../../ui/images/logo_images.tsx";
import type { SuggestedExperts } from "./suggested_experts.ts";
import styles from "./suggested_grid.module.css";

/** The current batch, four in a row. */
export const SuggestedGrid = ({ experts }: { experts: SuggestedExperts }) => (
  <div className={styles.grid}>
    {experts.currentBatch.map(({ id, name, logo, tag, isSelected }) => (
      <button
        key={id}
        type="button"
        className={styles.cell}
        aria-pressed={isSelected}
        onClick={() => experts.toggle(id)}
      >
        <ExpertAvatarImage src={logo} diameter={40} />
        <span className={styles.name}>{name}</span>
        <span className={styles.tag}>{tag}</span>
        <AppImage
          className={styles.check}
          src={`assets/images/common/check/check_circle_${isSelected ? "selected_red" : "unSelected"}.png`}
          width={22}
        />
      </button>
    ))}
  </div>
);

/**
 * Following covers the batch on show only. Ticks changed in another batch are kept in the
 * controller, but are not sent along.
 */
export const SuggestedButtons = ({ experts }: { experts: SuggestedExperts }) => (
  <div className={styles.buttons}>
    <button type="button" className={styles.next} onClick={() => experts.nextBatch()}>
      换一批
    </button>
    <button type="button" className={styles.follow} onClick={() => experts.followSelected()}>
      一键关注
    </button>
  </div>
);
