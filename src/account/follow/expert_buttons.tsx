import { useBusy } from "../../kit/use_busy.ts";
import styles from "./expert_buttons.module.css";
import { ExpertFollows, useFollows } from "./follows.ts";

interface ExpertFollowButtonProps {
  expertId: string;
  /** What the record says: 1 when the user follows the expert. */
  recorded: number | boolean;
  /** Instead of only following the expert, or ending that. */
  onTap?: () => Promise<unknown>;
  /** The look of a place that has its own; `data-followed` tells it how things stand. */
  className?: string;
  /** For bars. */
  small?: boolean;
  /** For bars in the brand's colour. */
  onColour?: boolean;
}

/** In the head or the bar of a page that is about an expert; in a list there is the `FollowButton`. */
export function ExpertFollowButton({
  expertId,
  recorded,
  onTap = () => ExpertFollows.toggle(expertId, recorded),
  className = styles.follow,
  small,
  onColour,
}: ExpertFollowButtonProps) {
  const isFollowed = useFollows(expertId, recorded);
  const [isBusy, run] = useBusy();
  return (
    <button
      type="button"
      className={className}
      data-followed={isFollowed}
      data-small={small}
      data-on-colour={onColour}
      disabled={isBusy}
      onClick={() => run(onTap)}
    >
      {isFollowed ? "已关注" : "关注"}
    </button>
  );
}

interface PrivateMessageButtonProps extends Pick<ExpertFollowButtonProps, "small" | "onColour"> {
  onTap: () => unknown;
}

/** Leads to the expert's own customer service. */
export const PrivateMessageButton = ({ onTap, small, onColour }: PrivateMessageButtonProps) => (
  <button
    type="button"
    className={styles.message}
    data-small={small}
    data-on-colour={onColour}
    onClick={onTap}
  >
    私信
  </button>
);
