import { lightFormat } from "date-fns";
import { type RefObject, useEffect, useRef } from "react";
import { showToastMessage } from "../../kit/toast.ts";
import { useEmitter } from "../../kit/use_emitter.ts";
import { useScroll } from "../lists/scroll_area.tsx";
import type { PullRefreshController } from "./pull_refresh_controller.ts";
import styles from "./refresh_list.module.css";
import { usePullBeyondEnd } from "./use_pull_beyond_end.ts";

/** What the end of a list says. */
export interface FooterTexts {
  /** What a tap does, or a pull, while nothing is loading. */
  idle: string;
  /** A list that has it can also be pulled beyond its end; this is said once the finger may let go. */
  release?: string;
  loading: string;
  /** In place of `idle` after a load, until the next pull. */
  done?: string;
  failed: string;
  /** Empty for a list that just ends. */
  noMore: string;
  /** Told to who pulls although nothing more will come. */
  pulledInVain?: string;
  /** A second line, with the time of the newest load in place of %T. */
  updated?: string;
}

const usualTexts: FooterTexts = {
  idle: "上拉加载更多",
  loading: "正在加载更多的数据...",
  failed: "加载失败，点击重试",
  noMore: "没有更多内容了",
};

const icons = {
  idle: "M8 13.5v-11M3.5 7 8 2.5 12.5 7",
  loading: "M8 2a6 6 0 1 1-6 6",
  failed: "M13 5.5A5.8 5.8 0 1 0 13.8 8M13.5 2.5v3.3h-3.3",
};

interface LoadMoreFooterProps {
  refresher: PullRefreshController;
  /** Those that differ from the usual ones. */
  texts?: Partial<FooterTexts>;
}

/** The end of a list: more rows come by themselves when the user gets near it, or at a tap. */
export function LoadMoreFooter({ refresher, texts: own }: LoadMoreFooterProps) {
  const texts = { ...usualTexts, ...own };
  const state = useEmitter(refresher.changes, () =>
    refresher.isRefreshing ? "refreshing" : refresher.footer,
  );
  const end = useRef<HTMLDivElement>(null);
  useLoadWhenNear(end, refresher, state === "idle");
  const pull = usePullBeyondEnd(texts.release !== undefined, () => {
    if (state === "noMore" && texts.pulledInVain) showToastMessage(texts.pulledInVain);
    void refresher.loadMore();
  });
  if (state === "noMore" && texts.noMore === "") return null;
  const offers = {
    none: state === "failed" ? texts.failed : (refresher.hasLoadedMore && texts.done) || texts.idle,
    begun: texts.idle,
    enough: texts.release ?? "",
  };
  const lines = (text: string) => (
    <span>
      {text}
      {texts.updated && (
        <small>{texts.updated.replace("%T", lightFormat(refresher.updatedAt, "HH:mm"))}</small>
      )}
    </span>
  );
  return (
    <div ref={end} className={styles.footer} data-is-dated={texts.updated !== undefined}>
      {state === "loading" && (
        <p role="status">
          {lines(texts.loading)}
          <Icon path={icons.loading} className={styles.spinning} />
        </p>
      )}
      {state === "noMore" && <p>{lines(texts.noMore)}</p>}
      {(state === "idle" || state === "failed") && (
        <button type="button" onClick={() => refresher.loadMore()}>
          {lines(offers[pull])}
          <Icon path={icons[state]} />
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
