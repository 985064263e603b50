import { type RefObject, useEffect, useRef } from "react";
import { useEmitter } from "../../kit/use_emitter.ts";
import { useScroll } from "../lists/scroll_area.tsx";
import type { PullRefreshController } from "./pull_refresh_controller.ts";
import styles from "./refresh_list.module.css";

interface LoadMoreFooterProps {
  refresher: PullRefreshController;
  /** What a tap does while nothing is loading. */
  moreText?: string;
  /** Empty for a list that just ends. */
  noMoreText?: string;
}

/** The end of a list: more rows come by themselves when the user gets near it, or at a tap. */
export function LoadMoreFooter({
  refresher,
  moreText = "上拉加载更多",
  noMoreText = "没有更多内容了",
}: LoadMoreFooterProps) {
  const state = useEmitter(refresher.changes, () =>
    refresher.isRefreshing ? "refreshing" : refresher.footer,
  );
  const end = useRef<HTMLDivElement>(null);
  useLoadWhenNear(end, refresher, state === "idle");
  const loadMore = () => refresher.loadMore();
  if (state === "noMore" && noMoreText === "") return null;
  return (
    <div ref={end} className={styles.footer}>
      {state === "loading" && (
        <p role="status">
          正在加载更多的数据...
          <Icon path="M8 2a6 6 0 1 1-6 6" className={styles.spinning} />
        </p>
      )}
      {state === "noMore" && <p>{noMoreText}</p>}
      {state === "failed" && (
        <button type="button" onClick={loadMore}>
          加载失败，点击重试
          <Icon path="M13 5.5A5.8 5.8 0 1 0 13.8 8M13.5 2.5v3.3h-3.3" />
        </button>
      )}
      {state === "idle" && (
        <button type="button" onClick={loadMore}>
          {moreText}
          <Icon path="M8 13.5v-11M3.5 7 8 2.5 12.5 7" />
        </button>
      )}
    </div>
  );
}

function useLoadWhenNear(
  end: RefObject<HTMLElement | null>,
  refresher: PullRefreshController,
  isIdle: boolean,
) {
  const scroll = useScroll();
  const heightBefore = useRef(0);
  useEffect(() => {
    if (!isIdle) return;
    const list = scroll.element!;
    const look = (entries: IntersectionObserverEntry[]) => {
      // A load that brought nothing is not repeated until the user comes back to the end.
      const hasGrown = list.scrollHeight !== heightBefore.current;
      heightBefore.current = 0;
      // A busy browser tells of several changes at once.
      if (!entries.at(-1)!.isIntersecting || !hasGrown) return;
      heightBefore.current = list.scrollHeight;
      refresher.loadMore();
    };
    const observer = new IntersectionObserver(look, { root: list, rootMargin: "300px 0px" });
    observer.observe(end.current!);
    return () => observer.disconnect();
  }, [end, refresher, scroll, isIdle]);
}

const Icon = ({ path, className }: { path: string; className?: string }) => (
  <svg className={className} width="16" height="16" viewBox="0 0 16 16" aria-hidden="true">
    <path
      d={path}
      fill="none"
      stroke="currentColor"
      strokeWidth="1.4"
      strokeLinecap="round"
      strokeLinejoin="round"
    />
  </svg>
);
