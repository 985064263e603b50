/*
 * Offers the buttons for following an expert and for writing to one. The caller does the work and
 * passes in whether the expert is followed, so the label changes with that property and not with
 * the tap.
 */
import { useTransition } from "react";
import styles from "./expert_buttons.module.css";

interface ExpertFollowButtonProps {
  isFollowed: boolean;
  onTap: () => Promise<unknown>;
  /** For bars. */
  small?: boolean;
}

export function ExpertFollowButton({ isFollowed, onTap, small = false }: ExpertFollowButtonProps) {
  const [isBusy, startFollowing] = useTransition();
  const toggle = () =>
    startFollowing(async () => {
      // The wait keeps the transition pending, which disables the button until the request has
      // settled.
      await onTap();
    });
  return (
    <button
      type="button"
      className={styles.follow}
      data-followed={isFollowed}
      data-small={small}
      disabled={isBusy}
      onClick={toggle}
    >
      {isFollowed ? "已关注" : "关注"}
    </button>
  );
}

/** Leads to the expert's own customer service. */
export const PrivateMessageButton = ({ onTap, small = false }: { onTap: () => unknown; small?: boolean }) => (
  <button type="button" className={styles.message} data-small={small} onClick={onTap}>
    私信
  </button>
);
