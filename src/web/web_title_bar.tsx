/*
 * Draws the bar above a web page from the controller's current look, with the ways back and out on
 * the left, and sharing and the caller's own icons on the right. The controller decides which
 * buttons can do something; the look may hide both of those on the left.
 */
import type { ReactNode } from "react";
import { ShareButton } from "../media/share/share_button.tsx";
import { BackArrowButton } from "../ui/bars/back_arrow_button.tsx";
import styles from "./web_page.module.css";
import type { WebPayController } from "./web_pay_controller.ts";

/** Its colours and texts are those that the page's address asks for. */
export function WebTitleBar({ page, children }: { page: WebPayController; children?: ReactNode }) {
  // Read anew at each drawing, as it answers for the page shown now: on another host, unless the
  // app brought the HTML itself, the title is that host's name.
  const { title, titleDirection, titleColor, titleSize, naviColor, hideBack } = page.look;
  return (
    <header className={styles.bar} style={{ background: naviColor, color: titleColor, fontSize: titleSize }}>
      <div className={styles.leading}>
        {page.canGoBack && !hideBack && <BackArrowButton tint="var(--text)" onTap={() => page.goBack()} />}
        {page.canBeClosed && !hideBack && (
          <button type="button" className={styles.close} onClick={() => page.leave()}>
            关闭
          </button>
        )}
      </div>
      {title === "" ? (
        <span className={styles.title} />
      ) : (
        <h1 className={styles.title} dir={titleDirection}>
          <bdi>{title}</bdi>
        </h1>
      )}
      <div className={styles.trailing}>
        {page.shareShown && <ShareButton />}
        {children}
      </div>
    </header>
  );
}
