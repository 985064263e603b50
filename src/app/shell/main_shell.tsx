import { Settings } from "../../core/environment/settings.ts";
import { PageBoundary } from "../../kit/page_boundary.tsx";
import { useController } from "../../kit/use_controller.tsx";
import { assetUrl } from "../../ui/images/asset_url.ts";
import { pageStates } from "../root/page_states.tsx";
import { ExitConfirmScope } from "./exit_confirm_scope.tsx";
import { LoginTipsBar } from "./login_tips_bar.tsx";
import styles from "./main_shell.module.css";
import { MainTabController } from "./main_tab_controller.ts";
import { tabPages } from "./tab_pages.tsx";

/** The main tabs: one page each, over the tab bar. */
export function MainShell() {
  const controller = useController(MainTabController, () => new MainTabController(Settings.isDiscoverTabOn), {
    isShared: true,
  });
  return (
    <ExitConfirmScope>
      <div className={styles.shell}>
        <div className={styles.pages} onPointerDown={() => controller.keepTab()}>
          {controller.tabs
            .filter(({ path }) => controller.visited.has(path))
            .map(({ path }) => {
              const isShown = path === controller.path;
              return (
                <div key={path} className={styles.page} data-shown={isShown} inert={!isShown}>
                  <PageBoundary render={() => tabPages[path]!.render({})} {...pageStates} />
                </div>
              );
            })}
          <LoginTipsBar show={controller.isLoginTipAllowed} onClose={() => controller.closeLoginTip()} />
        </div>
        <nav className={styles.bar} data-line={controller.hasLineAboveBar}>
          {controller.tabs.map(({ title, path, icon, selectedIcon }) => {
            const isShown = path === controller.path;
            return (
              <button
                key={path}
                type="button"
                className={styles.tab}
                aria-current={isShown ? "page" : undefined}
                onClick={() => controller.tapTab(path)}
              >
                <img src={assetUrl(isShown ? selectedIcon : icon)} alt="" width={24} height={24} />
                {title}
              </button>
            );
          })}
        </nav>
      </div>
    </ExitConfirmScope>
  );
}
