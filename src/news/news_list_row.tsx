import { formatRelativeTime } from "../ui/format/date_text.ts";
import { AppImage } from "../ui/images/app_image.tsx";
import { NewsKind } from "./news_api.ts";
import styles from "./news_list_row.module.css";
import { coverOf, type NewsItemModel, readersOf } from "./news_models.ts";

interface NewsListRowProps {
  item: NewsItemModel;
  onTap: () => void;
  /** Tells who has published it in place of when. */
  showsPublisher?: boolean;
}

/** An article or a video in a list. */
export function NewsListRow({ item, onTap, showsPublisher = false }: NewsListRowProps) {
  const cover = coverOf(item);
  const readers = readersOf(item);
  return (
    <button type="button" className={styles.row} onClick={onTap}>
      <span className={styles.texts}>
        <span className={styles.title}>{item.title}</span>
        <span className={styles.facts}>
          <span>{showsPublisher ? item.publicerName.trim() : formatRelativeTime(item.publicTime)}</span>
          <span>{readers !== "" && `${readers}阅读`}</span>
        </span>
      </span>
      {cover !== "" && (
        <span className={styles.cover}>
          <AppImage src={cover} width={106} height={70} radius={4} />
          {item.type === NewsKind.video && (
            <AppImage
              className={styles.play}
              src="assets/images/video/short_video_circle_play.png"
              width={34}
            />
          )}
        </span>
      )}
    </button>
  );
}
