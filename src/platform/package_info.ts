import { version } from "../../package.json";
import { Preferences } from "./preferences.ts";

const pretendedKey = "demo_installed_version";

/** What the phone knows of the installed app. */
export const PackageInfo = {
  packageName: "com.example.sailanhui",
  version: String(Preferences.read(pretendedKey) ?? version),
  buildNumber: "1",

  /** For the demo, where no other version is ever installed: from the next start on. */
  pretendVersion(installed: string): void {
    Preferences.write(pretendedKey, installed);
  },
};
