import { accessSync, constants } from "node:fs";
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

/** Whether WebKit, which draws every page on an iPhone, can be driven here, on a screen that nobody sees. */
export const hasWebKit = () => Boolean(findProgram("WebKitWebDriver") && findProgram("Xvfb"));
