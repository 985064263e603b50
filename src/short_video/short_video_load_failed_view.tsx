import { AppImage } from "../ui/images/app_image.tsx";
import styles from "./short_video_load_failed_view.module.css";

/** In place of videos, or of one, that could not be loaded. A tap tries again. */
export const ShortVideoLoadFailedView = ({ onRetry }: { onRetry: () => void }) => (
  <button type="button" className={styles.failure} onClick={onRetry}>
    <AppImage src="assets/images/common/placeholder/loading_empty.png" width={140} />
    视频加载失败，请重试
    <span>重新加载</span>
  </button>
);
