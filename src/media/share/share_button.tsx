import { AppImage } from "../../ui/images/app_image.tsx";
import styles from "./share_button.module.css";
import type { ShareContent } from "./share_content.ts";
import { ShareSheet } from "./share_sheet.tsx";

/** For the end of a page's bar. */
export const ShareButton = ({ content }: { content?: ShareContent }) => (
  <button type="button" aria-label="分享" className={styles.button} onClick={() => ShareSheet.show(content)}>
    <AppImage src="assets/images/common/share/share.png" width={24} />
  </button>
);
