import { AppImage } from "../../ui/images/app_image.tsx";

/** What index.html shows from the first moment on. */
export const SplashPicture = () => (
  <AppImage src="assets/images/common/splash_bg.png" width="100%" height="100%" />
);
