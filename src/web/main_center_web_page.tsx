/*
 * Lays out the web page of the middle tab: a title bar unless the look hides it, and below it the
 * web frame, or an empty view when there is no address. The state lives in the controller, which
 * gets its web view from the frame.
 */
import { useController } from "../kit/use_controller.tsx";
import type { WebPageArguments } from "../pages/web_pages.ts";
import { PageEmptyView, PageFailureView } from "../ui/page_states/state_views.tsx";
import { WebPageController } from "./main_center_web_page_controller.ts";
import { MessageEntryIcon } from "./message_entry_icon.tsx";
import { WebFrame } from "./web_frame.tsx";
import styles from "./web_page.module.css";
import { WebTitleBar } from "./web_title_bar.tsx";

/** Stands under the main tab in the middle. */
export function MainCenterWebPage(args: WebPageArguments) {
  const page = useController(WebPageController, () => new WebPageController(args));
  const { look, address, hasFailed } = page;
  // A failed load covers the frame instead of replacing it, because reload() opens the content in
  // the web view that is still attached.
  return (
    <div className={styles.page}>
      {!look.hideNavi && <WebTitleBar page={page}>{page.cycleDetail && <MessageEntryIcon />}</WebTitleBar>}
      <div className={styles.body}>
        {address === "" ? (
          <PageEmptyView imageSize={150} />
        ) : (
          <WebFrame page={page} hasLightIcons={look.stateStyle === "0"} />
        )}
        {hasFailed && (
          <div className={styles.cover}>
            <PageFailureView onRetry={() => page.reload()} />
          </div>
        )}
      </div>
    </div>
  );
}
