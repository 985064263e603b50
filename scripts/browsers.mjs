import { spawnSync } from "node:child_process";
import { accessSync, constants } from "node:fs";
import { homedir } from "node:os";
import { delimiter, join } from "node:path";

/** @param {string} file */
function canRun(file) {
  try {
    accessSync(file, constants.X_OK);
    return true;
  } catch {
    return false;
  }
}

/** The first of these programs that the system has. @param {string[]} names */
const findProgram = (...names) =>
  (process.env.PATH ?? "")
    .split(delimiter)
    .flatMap((folder) => names.map((name) => join(folder, name)))
    .find(canRun);

/** The Chromium that the variable CHROMIUM names, or the system's; undefined when there is none. */
export function chromiumPath() {
  const onMac = "/Applications/Google Chrome.app/Contents/MacOS/Google Chrome";
  return (
    process.env.CHROMIUM ??
    findProgram("chromium", "chromium-browser", "google-chrome", "google-chrome-stable") ??
    (canRun(onMac) ? onMac : undefined)
  );
}

/**
 * Chromium loads a search box of its own for each window, which takes it longer than the app's whole start. Tests have no
 * use for it.
 */
export const withoutSearchBox = "--disable-features=WebUIOmniboxPopup,WebUIOmniboxAimPopup";

/** For Playwright, whose own list of what to leave out counts no more beside another, so this one names what it had. */
export const chromiumOptions = () => ({
  executablePath: chromiumPath(),
  args: [
    [
      withoutSearchBox,
      "AvoidCorsURLLoaderRestartOnRedirect",
      "AvoidUnnecessaryBeforeUnloadCheckSync",
      "HttpsUpgrades",
      "MediaRouter",
      "NetworkTimeServiceQuerying",
      "OptimizationHints",
      "PaintHolding",
      "PreconnectToSearch",
      "SuppressFullscreenFromUnfocusedView",
      "ThirdPartyStoragePartitioning",
    ].join(),
  ],
});

/** The Chromium of phones whose browser isn't the newest. It stays there for every clone of the app. */
export const oldChromium = join(homedir(), ".cache/sailanhui/chromium_109.0.6");

/** It needs some of the system's libraries. */
export const hasOldChromium = () =>
  spawnSync(oldChromium, ["--no-sandbox", "--dump-dom", "about:blank"], { timeout: 30_000 }).status === 0;

/** Whether WebKit, which draws every page on an iPhone, can be driven here, on a screen that nobody sees. */
export const hasWebKit = () => Boolean(findProgram("WebKitWebDriver") && findProgram("Xvfb"));
