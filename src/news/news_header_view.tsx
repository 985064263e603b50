import { ExpertFollows, useFollows } from "../account/follow/follows.ts";
import { useBusy } from "../kit/use_busy.ts";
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
  const { title, publicTime, logo, publicerName } = item;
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
        <FollowButton item={item} />
      </div>
    </header>
  );
}

function FollowButton({ item: { expertId, focus } }: { item: NewsItemModel }) {
  const recorded = focus === 1;
  const isFollowed = useFollows(expertId, recorded);
  const [isBusy, run] = useBusy();
  return (
    <button
      type="button"
      className={styles.follow}
      data-followed={isFollowed}
      disabled={isBusy}
      onClick={() => run(() => ExpertFollows.toggle(expertId, recorded))}
    >
      {isFollowed ? "已关注" : "关注"}
    </button>
  );
}
