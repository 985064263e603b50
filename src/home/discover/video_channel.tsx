import { useState } from "react";
import { Emitter } from "../../kit/emitter.ts";
import { ShortVideoTabPage } from "../../short_video/short_video_tab_page.tsx";
import { useReturnToChannel } from "../channels/channel_returns.ts";

/** Videos to swipe through. A second tap on the main tab brings more of them. */
export function VideoChannel() {
  const [moreWanted] = useState(() => new Emitter());
  useReturnToChannel(() => moreWanted.emit());
  return <ShortVideoTabPage moreWanted={moreWanted} />;
}
