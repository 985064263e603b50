import { loadAppAnew } from "./load_app_anew.ts";
import { PackageInfo } from "./package_info.ts";
import { VendorScreens } from "./vendor_screens.ts";

/**
 * Brings the phone a new version of the app. In a browser that is there as soon as the app is loaded anew; in the demo
 * it comes as a package, as on a phone, and a person chooses what its installer does.
 */
export const AppInstaller = {
  get needsPackage(): boolean {
    return VendorScreens.areAvailable;
  },

  /** The app ends with it. False when the user turned back, the phone didn't take the package, or the network is gone. */
  async install(version: string): Promise<boolean> {
    if (AppInstaller.needsPackage) {
      const answer = await VendorScreens.ask({ title: `安装新版本 ${version}`, acceptText: "安装" });
      if (answer.outcome !== "accepted") return false;
      PackageInfo.pretendVersion(version);
    }
    return loadAppAnew();
  },
};
