import { useState } from "react";
import { useRoute } from "../kit/page_stack_view.tsx";
import { useController } from "../kit/use_controller.tsx";
import type { WebPageArguments } from "../pages/web_pages.ts";
import { openInBrowser } from "../platform/browser.ts";
import { LoadingStateView, PageEmptyView, PageFailureView } from "../ui/page_states/state_views.tsx";
import { CustomModelPageController } from "./custom_model_page_controller.ts";
import { isAppAddress, webAddressOf } from "./h5_address.ts";
import { WebFrame } from "./web_frame.tsx";
import styles from "./web_page.module.css";
import { WebTitleBar } from "./web_title_bar.tsx";

/** Shows a page of the web: every one but that of the main tab in the middle. */
export function CustomModelPage(args: WebPageArguments) {
  const route = useRoute();
  const page = useController(CustomModelPageController, () => new CustomModelPageController(args, route));
  const { look, address, loadState, isUncertain } = page;
  // A page that isn't there can't offer a way back.
  const hasBar = !look.hideNavi || loadState === "failure" || isUncertain || address === "";
  return (
    <div className={styles.page}>
      {hasBar && <WebTitleBar page={page} />}
      <div className={styles.body}>
        {address !== "" && <WebFrame page={page} hasLightIcons={look.stateStyle === "1"} />}
        {address === "" && !isAppAddress(args.url) && <PageEmptyView imageSize={150} />}
        {address !== "" && <Cover page={page} />}
        {isUncertain && !page.isCovered && <Doubt address={webAddressOf(args.url)} />}
      </div>
    </div>
  );
}

/** What lies over the page until it can be seen, or because it can't. */
function Cover({ page }: { page: CustomModelPageController }) {
  if (page.loadState === "failure") {
    return (
      <div className={styles.cover}>
        <PageFailureView onRetry={() => page.reload()} />
        {!page.args.htmlCode && (
          <button
            type="button"
            className={styles.browser}
            onClick={() => openInBrowser(webAddressOf(page.args.url))}
          >
            用浏览器打开
          </button>
        )}
      </div>
    );
  }
  return page.isCovered ? (
    <div className={styles.cover}>
      <LoadingStateView />
    </div>
  ) : null;
}

/** Some sites refuse to be shown inside an app, and nobody but the user can see it. */
function Doubt({ address }: { address: string }) {
  const [isOpen, setOpen] = useState(true);
  if (!isOpen) return null;
  return (
    <aside className={styles.doubt}>
      页面没有显示？
      <button type="button" onClick={() => openInBrowser(address)}>
        用浏览器打开
      </button>
      <button type="button" onClick={() => setOpen(false)}>
        关闭提示
      </button>
    </aside>
  );
}
