import { AppLogger } from "../../core/log/app_logger.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { pause } from "../../kit/pause.ts";
import { hasAgreed } from "./agreement.ts";
import { areOnPhone, pickGuide, pickLaunchAdvert } from "./launch_choice.ts";
import { SplashPicture } from "./splash_picture.tsx";

/** Nobody waits longer than this for a picture that the phone should have. */
const picturePatienceMs = 3_000;

/**
 * Shows what the user has to see before the main page, and is done when that is in sight. The main page is open already
 * and loads meanwhile, so this has to be called before anything is drawn.
 */
export async function startLaunch(): Promise<void> {
  if (!hasAgreed()) {
    const asking = AppRouter.open("/agree");
    // From its opening on: its file may be on its way, or never come.
    AppRouter.stack.top!.guardBack(hasAgreed);
    await asking;
  } else {
    AppLogger.startAfterConsent();
    await showLaunchPictures();
  }
}

/** Of a guide and an advert the user sees one. Without its pictures on the phone neither keeps anybody waiting. */
async function showLaunchPictures(): Promise<void> {
  const [wantedGuide, wantedAdvert] = [pickGuide(), pickLaunchAdvert()];
  const guide = wantedGuide && areOnPhone("guides", wantedGuide.pictures) ? wantedGuide : null;
  const advert = wantedAdvert && areOnPhone("adverts", [wantedAdvert.imgUrl]) ? wantedAdvert : null;
  if (!guide && !advert) return;
  const cover = AppRouter.stack.push({
    name: "/launch",
    kind: "dialog",
    transitionMs: 0,
    render: () => <SplashPicture />,
  });
  const staying = cover.guardBack(() => false);
  try {
    const pictures = import("./launch_pictures.tsx").then((file) => file.findLaunchPictures(guide, advert));
    const show = await Promise.race([pictures, pause(picturePatienceMs)]);
    await show?.(cover);
  } catch (error) {
    AppLogger.warning("Launch", "The pictures of the launch could not be shown", undefined, error);
  }
  staying.dispose();
  cover.close();
}
