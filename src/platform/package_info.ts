import { version } from "../../package.json";

/** What the phone knows of the installed app. */
export const PackageInfo = {
  packageName: "com.example.sailanhui",
  version,
  buildNumber: "1",
};
