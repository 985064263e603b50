import { ExpertFollowButton } from "../account/follow/expert_buttons.tsx";
import { formatDateLabel, formatHourMinute } from "../ui/format/date_text.ts";
import { ExpertAvatarImage } from "../ui/images/logo_images.tsx";
import styles from "./news_header_view.module.css";
import { type NewsItemModel, readersOf } from "./news_models.ts";

interface NewsHeaderViewProps {
  item: NewsItemModel;
  onPublisherTap: () => void;
}

/** What it is, and who has published it. */
export function NewsHeaderView({ item, onPublisherTap }: NewsHeaderViewProps) {
  const { title, publicTime, logo, publicerName, expertId, focus } = item;
  const readers = readersOf(item);
  return (
    <header className={styles.header}>
      <h1>{title}</h1>
      <p className={styles.facts}>
        <span>
          {publicTime !== "" && `${formatDateLabel(publicTime, "MM-dd")} ${formatHourMinute(publicTime)}`}
        </span>
        <span>{readers !== "" && `${readers}阅读`}</span>
      </p>
      <div className={styles.publisher}>
        {logo !== "" && (
          <button type="button" aria-label={`${publicerName}的主页`} onClick={onPublisherTap}>
            <ExpertAvatarImage src={logo} diameter={40} />
          </button>
        )}
        <b>{publicerName}</b>
        <ExpertFollowButton expertId={expertId} recorded={focus === 1} className={styles.follow} />
      </div>
    </header>
  );
}
