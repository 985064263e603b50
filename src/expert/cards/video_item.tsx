/*
 * Shows a short video as one button: its cover in the right shape, then title, publisher and
 * number of readers. The cover comes through a picture cache of its own, while the shape comes
 * from coverRatio, so the space is reserved whatever the picture's own size.
 */
import { coverOf, type NewsItemModel, readersOf } from "../../news/news_models.ts";
import { ShortVideoImageCache } from "../../news/short_video_image_cache.ts";
import { formatCountWan } from "../../ui/format/numbers.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import { ExpertAvatarImage } from "../../ui/images/logo_images.tsx";
import { useCachedPicture } from "../../ui/images/use_cached_picture.ts";
import styles from "./video_item.module.css";

/** Width by height of a video's cover. */
export const coverRatio = ({ imgRatio }: NewsItemModel): number => {
  // An empty text becomes 0 and an unreadable one NaN; neither is above 0, so both give a square.
  // "1.5" gives 1.5.
  const ratio = Number(imgRatio);
  return ratio > 0 ? ratio : 1;
};

/** A short video among others. */
export function ExpertHomeItem({ video, onTap }: { video: NewsItemModel; onTap: () => void }) {
  // This is a hook, so it has to run on every render, before any early return.
  const cover = useCachedPicture(ShortVideoImageCache, coverOf(video));
  return (
    <button type="button" className={styles.card} onClick={onTap}>
      <span className={styles.cover} style={{ aspectRatio: coverRatio(video) }}>
        <AppImage src={cover} width="100%" height="100%" />
        <AppImage className={styles.play} src="assets/images/video/short_video_circle_play.png" width={20} />
      </span>
      <span className={styles.title}>{video.title}</span>
      <span className={styles.facts}>
        <ExpertAvatarImage src={video.logo} diameter={18} />
        <span className={styles.publisher}>{video.publicerName}</span>
        <span className={styles.readers}>
          <AppImage src="assets/images/video/short_video_eye.png" width={16} />
          {formatCountWan(readersOf(video) || 0)}
        </span>
      </span>
    </button>
  );
}
