import { ScrollingTickerText } from "../../ui/controls/marquee_text.tsx";
import { AppImage } from "../../ui/images/app_image.tsx";
import styles from "./group_chat.module.css";

interface GroupNoticeBarProps {
  notice: string;
  onTap: () => void;
  onClose: () => void;
}

export const GroupNoticeBar = ({ notice, onTap, onClose }: GroupNoticeBarProps) => (
  <div className={styles.notice_bar}>
    <button type="button" className={styles.notice} onClick={onTap}>
      <AppImage src="assets/images/chat/chat_group_notice.png" width={20} />
      <ScrollingTickerText text={notice} gap={36} pointsPerSecond={28} restSeconds={2} />
    </button>
    <button type="button" className={styles.close} aria-label="关闭公告" onClick={onClose}>
      <AppImage src="assets/images/common/close_black.png" width={12} />
    </button>
  </div>
);
