import type { ReactNode } from "react";
import { Session } from "../../core/session.ts";
import { useEmitter } from "../../kit/use_emitter.ts";
import { AppImage } from "../images/app_image.tsx";
import { assetUrl } from "../images/asset_url.ts";
import { precacheImages } from "../images/precache_images.ts";
import styles from "./state_views.module.css";

const loadingImage = "assets/images/common/loading_a.gif";
const emptyImage = "assets/images/common/placeholder/loading_empty.png";
const errorImage = "assets/images/common/placeholder/loading_error.png";

export function LoadingStateView() {
  return (
    <div className={styles.centred} role="status" aria-label="加载中">
      <PromptImage src={loadingImage} className={styles.ball} />
    </div>
  );
}

interface PageEmptyViewProps {
  text?: string;
  /** Of the picture, in points; 0 leaves it out. */
  imageSize?: number;
  /** The space above the picture; without it the picture stands a third of the way down the screen. */
  topSpacing?: number | string;
  /** As high as its content, to stand among other rows. */
  compact?: boolean;
  /** Shown below the text. */
  children?: ReactNode;
}

export function PageEmptyView({
  text = "暂无数据",
  imageSize = 140,
  topSpacing,
  compact = false,
  children,
}: PageEmptyViewProps) {
  return (
    <div className={compact ? styles.compact : styles.from_top}>
      {!compact && <div className={styles.above} style={{ height: topSpacing }} />}
      {imageSize > 0 && <AppImage src={emptyImage} width={imageSize} />}
      <p className={styles.hint}>{text}</p>
      {children}
    </div>
  );
}

/** A tap anywhere on it tries again, after a new login if the old one has expired. */
export function PageFailureView({ text = "加载失败", onRetry }: { text?: string; onRetry?: () => void }) {
  const hasExpired = useEmitter(Session.changes, () => Session.hasExpired);
  const retry = async () => {
    if (Session.hasExpired) await Session.ensureLoggedIn();
    onRetry?.();
  };
  return (
    <button type="button" className={`${styles.centred} ${styles.failure}`} onClick={retry}>
      <AppImage src={errorImage} width={180} />
      <span>{hasExpired ? "登录已失效" : text}</span>
      <span>轻触屏幕 {hasExpired ? "重新登录" : "重新加载"}</span>
    </button>
  );
}

/** In place of what only a signed-in user can see. */
export function LoginRequiredView({ isSmall, onLoggedIn }: { isSmall?: boolean; onLoggedIn?: () => void }) {
  const login = async () => {
    if (await Session.ensureLoggedIn()) onLoggedIn?.();
  };
  return (
    <div className={styles.centred} data-small={isSmall}>
      <AppImage src={emptyImage} width={isSmall ? 140 : 180} />
      <p className={styles.login_text}>您还没有登录</p>
      <button type="button" className={styles.login_button} onClick={login}>
        登录
      </button>
    </div>
  );
}

export const skeletonImages = {
  live: "assets/images/common/skeleton/skeleton_live.gif",
  match: "assets/images/common/skeleton/skeleton_match.gif",
  matchDetail: "assets/images/common/skeleton/skeleton_match_detail.gif",
  message: "assets/images/common/skeleton/skeleton_message.gif",
  news: "assets/images/common/skeleton/skeleton_news.gif",
  plan: "assets/images/common/skeleton/skeleton_plan.gif",
  matchData: "assets/images/common/skeleton/skeleton_match_data.gif",
  expertHome: "assets/images/common/skeleton/skeleton_expert_home.gif",
};
export type SkeletonLoadingType = keyof typeof skeletonImages;

/** The outline of a page whose content is on its way. */
export function SkeletonView({ kind = "matchDetail" }: { kind?: SkeletonLoadingType }) {
  return (
    <div className={styles.skeleton} role="status" aria-label="加载中">
      <PromptImage key={kind} src={skeletonImages[kind]} className={styles.skeleton_image} />
    </div>
  );
}

/** On a slow line it comes before what the user waits for, where an `AppImage` would come after it. */
const PromptImage = ({ src, className }: { src: string; className?: string }) => (
  <img
    src={assetUrl(src)}
    alt=""
    fetchPriority="high"
    className={className}
    onError={({ currentTarget }) => {
      currentTarget.style.visibility = "hidden"; // a browser would draw a line around nothing
    }}
  />
);

/** So that a slow network isn't waited for twice, and a lost one can be told of. */
export const precachePageStateImages = (): Promise<void> =>
  precacheImages([loadingImage, ...Object.values(skeletonImages), errorImage, emptyImage]);
