import { AppImage } from "../../../ui/images/app_image.tsx";

/** Says that there is a video of a match; it moves while the match does. */
export const VideoIcon = ({ isLive }: { isLive: boolean }) => (
  <AppImage
    src={`assets/images/match/common/${isLive ? "match_list_living.gif" : "match_list_video.png"}`}
    width={20}
    alt={isLive ? "视频直播" : "视频"}
  />
);
