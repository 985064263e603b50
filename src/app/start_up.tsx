import { createRoot } from "react-dom/client";
import { UserService } from "../account/user_service.ts";
import { AppConfigStore } from "../core/config/config_store.ts";
import { ShowRuleService } from "../core/config/show_rules.ts";
import {
  DebugFloatButtonService,
  showDebugFloatButton,
} from "../core/devtools/debug_float_button_service.ts";
import { DeveloperModeService } from "../core/devtools/developer_mode_service.ts";
import { EnvConfig } from "../core/environment/env_config.ts";
import { Settings } from "../core/environment/settings.ts";
import { AppLogger } from "../core/log/app_logger.ts";
import { installConsoleCapture } from "../core/log/console_capture.ts";
import { AppRouter } from "../core/navigation/app_router.ts";
import { AppNetwork } from "../core/net/api_client.ts";
import { Session } from "../core/session.ts";
import { Container } from "../kit/container.ts";
import { loadOrTell, untilLoaded } from "../kit/late_files.ts";
import { pause } from "../kit/pause.ts";
import { forgetCursorOfLeftFields } from "../platform/keyboard.ts";
import { fillInForOlderSafaris } from "../platform/older_safaris.ts";
import { followScreenOrientation } from "../platform/orientation.ts";
import { type VendorOutcome, type VendorScreen, VendorScreens } from "../platform/vendor_screens.ts";
import { likeliestTab, rememberFirstPage } from "./head_start.ts";
import { AppRoot } from "./root/app_root.tsx";
import { loadPages, startNavigation } from "./root/start_navigation.ts";
import { chosenStartTab } from "./shell/main_tab_controller.ts";
import { mainTabs } from "./shell/main_tabs.tsx";

/** The first page has the line and the processor for itself so long. */
const firstPageMs = 1_000;
const backgroundDelayMs = 3_000;
/** So long nothing is drawn without the first page's code: only on a very slow line it isn't there by then. */
const firstPagePatienceMs = 1_000;
/** So long the page waits for its list: on a fast line the app opens with that, and not with the place for it. */
const firstListPatienceMs = 200;

/**
 * Starts the app, in an order that matters: each step may use what the steps before it have set up. The first page
 * can do without any of them, so a step that fails is logged and the app opens all the same.
 */
export async function startUp(): Promise<void> {
  if (areStylesMissing()) return; // index.html offers to load everything again
  fillInForOlderSafaris();
  installConsoleCapture();
  followScreenOrientation();
  forgetCursorOfLeftFields();
  const config = Container.find(AppConfigStore);
  await attempt("last configuration", () => config.restore());
  const isFirstStart = config.entries.length === 0;
  const rules = Container.find(ShowRuleService);
  await attempt("show rules", () => rules.restore());
  rules.subscribe("", () => rememberFirstPage(tabToStartWith(chosenStartTab()).path));
  const tab = tabToStartWith(isFirstStart ? likeliestTab : chosenStartTab());
  const firstPage = tab.page.prepare?.();
  await attempt("environment", () => EnvConfig.load());
  console.log(`[Env] current=${EnvConfig.env} baseUrl=${EnvConfig.baseUrl} webBase=${EnvConfig.webBase}`);
  if (Settings.logsBeforeConsent) void attempt("logger", () => AppLogger.startAfterConsent());
  AppNetwork.askForRealName.fill(askForRealName);
  Session.markPlace.fill(() => AppRouter.markPlace());
  if (Settings.isDemo) VendorScreens.standIn.fill(showVendorSheet);
  await attempt("services", registerServices);
  const firstList = attempt("first list", () => tab.askAhead?.());
  // What is known from the last time serves until the first page is there. The rules tell which one that is.
  const firstRules = isFirstStart ? attempt("first show rules", () => rules.refresh()) : undefined;
  startNavigation();
  if (AppRouter.isMainPageFree) {
    await Promise.race([firstPage, pause(firstPagePatienceMs)]);
    await Promise.race([firstList, pause(firstListPatienceMs)]);
  }
  createRoot(document.getElementById("root")!, { onCaughtError: reportError }).render(<AppRoot />);
  setTimeout(() => loadTheRest(firstRules), firstPageMs);
}

function areStylesMissing(): boolean {
  const styles = document.querySelector<HTMLLinkElement>("link[rel=stylesheet]");
  return styles !== null && !styles.sheet?.cssRules.length;
}

const tabToStartWith = (wanted: unknown) => mainTabs.find(({ path }) => path === wanted) ?? mainTabs[0]!;

async function loadTheRest(firstRules: Promise<void> | undefined): Promise<void> {
  const config = Container.find(AppConfigStore);
  void loadPages();
  void attempt("marketing", () => config.loadMarketing());
  await firstRules; // the configuration asks for them anew, and an answer to the first question would count no more
  void attempt("configuration", () => config.loadStartData());
}

async function registerServices(): Promise<void> {
  await attempt("session", () => Container.find(UserService).restoreLogin());
  Container.find(DeveloperModeService);
  showDebugFloatButton.fill(drawDebugFloatButton);
  Container.find(DebugFloatButtonService);

  setTimeout(() => attempt("background services", startBackgroundServices), backgroundDelayMs);
}

async function startBackgroundServices(): Promise<void> {
  const background = await untilLoaded(() => import("./background_services.ts"));
  background.startBackgroundServices();
}

async function attempt(step: string, run: () => unknown): Promise<void> {
  try {
    await run();
  } catch (error) {
    console.error(`Start-up: ${step} failed`, error);
    AppLogger.error("Global", `Start-up: ${step} failed`, undefined, error);
  }
}

async function drawDebugFloatButton(): Promise<void> {
  const button = await import("./devtools/debug_float_button.tsx");
  button.showDebugFloatButton();
}

const loadVendorSheet = loadOrTell(() => import("../ui/dialogs/vendor_sheet.tsx"));

/** A browser has no vendor's app to open. */
const showVendorSheet = async (screen: VendorScreen): Promise<VendorOutcome> =>
  (await loadVendorSheet())?.showVendorSheet(screen) ?? "failed";

const loadQuestion = loadOrTell(() => import("../ui/dialogs/ask_user.ts"));

/** The backend refuses a call until the user has proved the real name. */
async function askForRealName(): Promise<void> {
  const question = await loadQuestion();
  const agrees = await question?.askUser({
    title: "实名认证",
    content: "根据《互联网信息服务管理办法》相关规定，需要进行实名认证才能继续使用本应用的部分功能。",
    confirmText: "立即认证",
  });
  if (agrees) await AppRouter.push("/my/realNameAuthentication");
}
