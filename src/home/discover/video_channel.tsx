import { useController } from "../../kit/use_controller.tsx";
import { ShortVideoListController } from "../../short_video/short_video_list_controller.ts";
import { ShortVideoTabPage } from "../../short_video/short_video_tab_page.tsx";
import { useReturnToChannel } from "../channels/channel_returns.ts";

/** Videos to swipe through. A second tap on the main tab brings more of them. */
export function VideoChannel() {
  const feed = useController(ShortVideoListController, () => new ShortVideoListController());
  useReturnToChannel(() => feed.loadVideos());
  return <ShortVideoTabPage />;
}
