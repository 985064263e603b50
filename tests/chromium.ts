/*
 * Finds a Chromium by trying each name in one folder of PATH before the next folder, then the
 * macOS application. A set CHROMIUM is returned without this check; undefined means that nothing
 * was found.
 */
import { accessSync, constants } from "node:fs";
import { delimiter, join } from "node:path";

const names = ["chromium", "chromium-browser", "google-chrome", "google-chrome-stable"];
const places = [
  ...(process.env.PATH ?? "").split(delimiter).flatMap((folder) => names.map((name) => join(folder, name))),
  "/Applications/Google Chrome.app/Contents/MacOS/Google Chrome",
];

function canRun(file: string): boolean {
  try {
    accessSync(file, constants.X_OK);
    return true;
  } catch {
    return false;
  }
}

/** The system's Chromium, or the one that CHROMIUM names. */
export const chromiumPath = (): string | undefined => process.env.CHROMIUM ?? places.find(canRun);
