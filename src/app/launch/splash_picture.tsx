import { assetUrl } from "../../ui/images/asset_url.ts";

/** What index.html shows from the first moment on. */
export const SplashPicture = () => (
  <img className="splash" src={assetUrl("assets/images/common/splash_bg.png")} alt="" />
);
