import { createRoot } from "react-dom/client";
import { UserService } from "../account/user_service.ts";
import { AppConfigStore } from "../core/config/config_store.ts";
import { ShowRuleService } from "../core/config/show_rules.ts";
import { DeveloperModeService } from "../core/devtools/developer_mode_service.ts";
import { EnvConfig } from "../core/environment/env_config.ts";
import { Settings } from "../core/environment/settings.ts";
import { AppLogger } from "../core/log/app_logger.ts";
import { installConsoleCapture } from "../core/log/console_capture.ts";
import { AppRouter } from "../core/navigation/app_router.ts";
import { Container } from "../kit/container.ts";
import { hasRules, untilLoaded } from "../kit/late_files.ts";
import { pause } from "../kit/pause.ts";
import { forgetCursorOfLeftFields } from "../platform/keyboard.ts";
import { showStylesAsTheyCome } from "../platform/late_styles.ts";
import { fillInForOlderSafaris } from "../platform/older_safaris.ts";
import { followScreenOrientation } from "../platform/orientation.ts";
import { expectedTab } from "./expected_tab.ts";
import { handDown } from "./hand_down.ts";
import { startLaunch } from "./launch/launch_sequence.tsx";
import { AppRoot } from "./root/app_root.tsx";
import { loadPages, openMainPage, openPagesOfAddress } from "./root/start_navigation.ts";
import { mainTabs } from "./shell/main_tabs.tsx";

/** React would show what stands in for the first page for a third of a second, however soon its code came. */
const firstPagePatienceMs = 1_000;
/** On a fast line the app opens with its list, and not with the place for it. */
const listBeforePageMs = 200;
/** Beside all that the app loads for later, the first list would take twice as long. On a bad line that waits no longer. */
const firstListPatienceMs = 3_000;
/** Until the list that has come is drawn. */
const drawingMs = 1_000;
/** The user sees the main page before something opens over it by itself. */
const beforeStepsMs = 500;

/**
 * The whole start, after `head_start.ts`. The order matters: each step may use what the steps before it have set up. The
 * first page can do without any of them, so a step that fails is logged and the app opens all the same.
 */
export async function startUp(): Promise<void> {
  if (!CSS.supports("container-type: size")) return; // ui/theme.css says that the browser is too old
  if (await areStylesMissing()) return; // index.html offers to load everything again
  fillInForOlderSafaris();
  showStylesAsTheyCome();
  installConsoleCapture();
  followScreenOrientation();
  forgetCursorOfLeftFields();

  // What the phone knows from the last time serves until the first page is there.
  const config = Container.find(AppConfigStore);
  const rules = Container.find(ShowRuleService);
  await attempt("last configuration", () => config.restore());
  await attempt("show rules", () => rules.restore());
  await attempt("environment", () => EnvConfig.load());
  console.log(`[Env] current=${EnvConfig.env} baseUrl=${EnvConfig.baseUrl} webBase=${EnvConfig.webBase}`);
  if (Settings.logsBeforeConsent) void attempt("logger", () => AppLogger.startAfterConsent());
  await attempt("what is handed down", handDown);
  await attempt("session", () => Container.find(UserService).restoreLogin());
  await attempt("developer mode", () => Container.find(DeveloperModeService));

  const tab = mainTabs.find(({ path }) => path === expectedTab());
  const firstPage = tab?.page.prepare?.();
  const firstList = attempt("first list", () => tab?.askAhead?.());
  // On a first start the main page waits for the rules: they tell with which tab it opens.
  const isFirstStart = config.entries.length === 0;
  const firstRules = attempt("first show rules", () => isFirstStart && rules.refresh());

  openMainPage();
  const launched = startLaunch(); // covers it with the agreement, a guide or an advert
  openPagesOfAddress(launched);
  if (AppRouter.isMainPageFree) {
    await Promise.race([firstPage, pause(firstPagePatienceMs)]);
    await Promise.race([firstList, pause(listBeforePageMs)]);
  }
  createRoot(document.getElementById("root")!, { onCaughtError: reportError }).render(<AppRoot />);

  await Promise.race([firstList, pause(firstListPatienceMs)]);
  await pause(drawingMs);
  void loadPages();
  void attempt("marketing", () => config.loadMarketing());
  // The configuration asks for the rules anew, and an answer to the first question would count no more.
  void firstRules.then(() => attempt("configuration", () => config.loadStartData()));
  void attempt("background services", startBackgroundServices);

  await launched;
  await pause(beforeStepsMs);
  await takePostLaunchSteps();
}

/** Safari runs the code while its style sheet is still on its way. */
async function areStylesMissing(): Promise<boolean> {
  const styles = document.querySelector<HTMLLinkElement>("link[rel=stylesheet]");
  if (!styles) return false;
  if (!styles.sheet)
    await new Promise((end) => {
      styles.onload = end;
      styles.onerror = end;
    });
  return !hasRules(styles);
}

async function startBackgroundServices(): Promise<void> {
  const background = await untilLoaded(() => import("./background_services.ts"));
  background.startBackgroundServices();
}

async function takePostLaunchSteps(): Promise<void> {
  const { runPostLaunchSteps } = await untilLoaded(() => import("./launch/post_launch_steps.ts"));
  await runPostLaunchSteps();
}

async function attempt(step: string, run: () => unknown): Promise<void> {
  try {
    await run();
  } catch (error) {
    console.error(`Start-up: ${step} failed`, error);
    AppLogger.error("Global", `Start-up: ${step} failed`, undefined, error);
  }
}
