import { showLoadingWhile } from "../../ui/overlay/loading_overlay.tsx";
import { LoadingState } from "../../ui/page_states/loading_state.ts";
import styles from "./card_state.module.css";

interface CardStateProps {
  state: LoadingState;
  onRetry: () => Promise<void>;
}

/** What stands in place of a card's content: it is on its way, or it could not be loaded. */
export const CardState = ({ state, onRetry }: CardStateProps) =>
  state === LoadingState.loading ? (
    <ChatCardLoadingDots />
  ) : (
    <button type="button" className={styles.retry} onClick={() => showLoadingWhile(onRetry())}>
      <span className={styles.failed}>加载失败</span>
      重新加载
    </button>
  );

const ChatCardLoadingDots = () => (
  <div className={styles.dots} role="status" aria-label="加载中">
    <span>•</span>
    <span>•</span>
    <span>•</span>
  </div>
);
