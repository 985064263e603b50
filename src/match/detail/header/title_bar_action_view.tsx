/*
 * Lays a title and buttons over a player, and leaves all that they do to the callbacks of its
 * parent. The arrow and the close button both call onBack, so the two can't be told apart there.
 */
import { BackArrowButton } from "../../../ui/bars/back_arrow_button.tsx";
import { AppImage } from "../../../ui/images/app_image.tsx";
import styles from "./title_bar_action_view.module.css";

interface TitleBarActionViewProps {
  title: string;
  /**
   * Has to close the player, not leave the page: it is handed to the arrow as onTap.
   */
  onBack: () => void;
  /** Turns the picture on its side, or upright again. */
  onRotate?: () => void;
}

/** Lies over the picture that plays in place of the head. */
export const TitleBarActionView = ({ title, onBack, onRotate }: TitleBarActionViewProps) => (
  <div className={styles.cover}>
    <div className={styles.top}>
      <BackArrowButton onTap={onBack} />
      <span className={styles.title}>{title}</span>
      <button type="button" aria-label="关闭直播" className={styles.icon} onClick={onBack}>
        <AppImage src="assets/images/match/common/match_live_off.png" width={24} />
      </button>
    </div>
    {onRotate && (
      <button
        type="button"
        aria-label="旋转"
        className={`${styles.icon} ${styles.rotate}`}
        onClick={onRotate}
      >
        <AppImage src="assets/images/match/common/match_live_portrite.png" width={24} />
      </button>
    )}
  </div>
);
