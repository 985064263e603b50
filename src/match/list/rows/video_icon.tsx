import { AppImage } from "../../../ui/images/app_image.tsx";
import { LivingIcon } from "../../../ui/images/living_icon.tsx";

/** Says that there is a video of a match; it blinks while the match is on. */
export const VideoIcon = ({ isLive }: { isLive: boolean }) =>
  isLive ? (
    <LivingIcon src="assets/images/match/common/match_list_living.gif" width={20} alt="视频直播" />
  ) : (
    <AppImage src="assets/images/match/common/match_list_video.png" width={20} alt="视频" />
  );
