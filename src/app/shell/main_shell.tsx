import { Settings } from "../../core/environment/settings.ts";
import { PageBoundary } from "../../kit/page_boundary.tsx";
import { PartOfPage } from "../../kit/sight.tsx";
import { useController } from "../../kit/use_controller.tsx";
import { AppImage } from "../../ui/images/app_image.tsx";
import { pageStates } from "../root/page_states.tsx";
import { ExitConfirmScope } from "./exit_confirm_scope.tsx";
import { LoginTipsBar } from "./login_tips_bar.tsx";
import styles from "./main_shell.module.css";
import { MainTabController } from "./main_tab_controller.ts";
import type { MainTab } from "./main_tabs.tsx";
import type { TabBarLook } from "./tab_bar_config.ts";

/** The main tabs: one page each, over the tab bar. */
export function MainShell() {
  const controller = useController(MainTabController, () => new MainTabController(Settings.isDiscoverTabOn), {
    isShared: true,
  });
  const { background } = controller.look;
  return (
    <ExitConfirmScope>
      <div className={styles.shell}>
        <div className={styles.pages} onPointerDown={() => controller.keepTab()}>
          {controller.tabs
            .filter(({ path }) => controller.visited.has(path))
            .map(({ path, page, webPage }) => {
              const isShown = path === controller.path;
              return (
                <div key={path} className={styles.page} data-shown={isShown} inert={!isShown}>
                  <PartOfPage isShown={isShown}>
                    <PageBoundary render={() => page.render({ url: webPage })} {...pageStates} />
                  </PartOfPage>
                </div>
              );
            })}
          <LoginTipsBar show={controller.isLoginTipAllowed} onClose={() => controller.closeLoginTip()} />
        </div>
        <nav
          className={styles.bar}
          data-line={controller.hasLineAboveBar}
          style={background === "" ? undefined : { backgroundImage: `url(${JSON.stringify(background)})` }}
        >
          {controller.tabs.map((tab) => {
            const { title, path } = tab;
            const isShown = path === controller.path && controller.visited.has(path); // none before the first is chosen
            return (
              <button
                key={path}
                type="button"
                className={styles.tab}
                aria-current={isShown ? "page" : undefined}
                onClick={() => controller.tapTab(path)}
              >
                <TabIcon tab={tab} isShown={isShown} look={controller.look} />
                {title}
              </button>
            );
          })}
        </nav>
      </div>
    </ExitConfirmScope>
  );
}

interface TabIconProps {
  tab: MainTab;
  isShown: boolean;
  look: TabBarLook;
}

/** A picture of the editors that doesn't come leaves its place to the app's own. */
function TabIcon({ tab, isShown, look }: TabIconProps) {
  const { iconHeight, iconTopPadding, iconBottomPadding } = look;
  const ownIcon = isShown ? tab.selectedIcon : tab.icon;
  const url = isShown ? tab.selectedIconUrl : tab.iconUrl;
  return (
    <span style={{ padding: `${iconTopPadding}px 0 ${iconBottomPadding}px` }}>
      <AppImage src={url ?? ownIcon} placeholder={ownIcon} width={iconHeight} fit="contain" />
    </span>
  );
}
