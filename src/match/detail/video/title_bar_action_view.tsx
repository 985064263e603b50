import { StreamIconButton } from "../../../live/player/stream_view.tsx";
import { BackArrowButton } from "../../../ui/bars/back_arrow_button.tsx";
import styles from "./title_bar_action_view.module.css";

interface TitleBarActionViewProps {
  title: string;
  onBack: () => void;
  /** Turns the picture on its side, or upright again. */
  onRotate: () => void;
}

/** Lies over the picture that plays in place of the head. */
export const TitleBarActionView = ({ title, onBack, onRotate }: TitleBarActionViewProps) => (
  <div className={styles.cover}>
    <div className={styles.top}>
      <BackArrowButton onTap={onBack} />
      <span className={styles.title}>{title}</span>
      <StreamIconButton
        label="关闭直播"
        icon="assets/images/match/common/match_live_off.png"
        onTap={onBack}
      />
    </div>
    <div className={styles.rotate}>
      <StreamIconButton
        label="旋转"
        icon="assets/images/match/common/match_live_portrite.png"
        onTap={onRotate}
      />
    </div>
  </div>
);
