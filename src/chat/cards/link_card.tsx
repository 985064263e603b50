/*
 * Draws a shared link as a button that opens it through `openChatLinkPayload`. Content that
 * `JumpTarget` can't parse becomes a plain line of text that can't be tapped.
 */
import { JumpTarget } from "../../core/navigation/jump_target.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import styles from "./link_card.module.css";
import { isOver, openChatLinkPayload } from "./open_link.ts";

/**
 * Both show the link's own picture before the texts; any other `showType` gets a small icon after
 * them.
 */
const Layout = { poster: 1, thumbnail: 2 } as const;

/** A page of the app, or of the web, that somebody shares. */
export function ChatLinkCard({ content }: { content: string }) {
  const link = JumpTarget.parse(content);
  if (!link) return <p className={`${styles.card} ${styles.unknown}`}>[暂不支持的链接-e1]</p>;
  const { title, subTitle, imgUrl, showType } = link;
  // `data-over` is only as fresh as the last render, but the tap checks the expiry again.
  return (
    <button
      type="button"
      className={styles.card}
      data-layout={showType}
      data-over={isOver(link)}
      onClick={() => openChatLinkPayload(link)}
    >
      {(showType === Layout.poster || showType === Layout.thumbnail) && (
        <span className={styles.picture}>
          <AppImage src={imgUrl} width="100%" height="100%" />
        </span>
      )}
      <span className={styles.texts}>
        {title && <b>{title}</b>}
        {subTitle && <span>{subTitle}</span>}
      </span>
      {showType !== Layout.poster && showType !== Layout.thumbnail && (
        <AppImage src="assets/images/chat/link_icon.png" width={38} />
      )}
    </button>
  );
}
