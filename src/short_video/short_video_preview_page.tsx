import { useEffect, useEffectEvent, useRef, useState } from "react";
import { AppRouter } from "../core/navigation/app_router.ts";
import type { StackRoute } from "../kit/page_stack.ts";
import { useRoute } from "../kit/page_stack_view.tsx";
import { pause } from "../kit/pause.ts";
import { useBackGuard } from "../kit/use_back_guard.ts";
import { enterLandscapeFullScreen, restorePortraitMode } from "../ui/screen.ts";
import { whenScreenIsLeft } from "../ui/use_full_screen.ts";
import { useSeen } from "../ui/use_seen.ts";
import { VideoPlace } from "../ui/video/video_place.tsx";
import type { VideoPlayer } from "../ui/video/video_player.ts";
import { ShortVideoLandscapeControls } from "./short_video_landscape_controls.tsx";
import styles from "./short_video_preview_page.module.css";

/** The screen needs this long to turn. */
const turningMs = 200;

interface ShortVideoPreviewPageProps {
  player: VideoPlayer;
  title: string;
}

/** Fills the screen with what `player` plays, lying on its side, until the user has come back from there. */
export const showShortVideoPreview = (preview: ShortVideoPreviewPageProps): Promise<unknown> =>
  AppRouter.stack.push({
    name: "/shortVideo/preview",
    kind: "page",
    transitionMs: 100,
    render: () => <ShortVideoPreviewPage {...preview} />,
  }).result;

function ShortVideoPreviewPage({ player, title }: ShortVideoPreviewPageProps) {
  const route = useRoute();
  const page = useRef<HTMLDivElement>(null);
  const [isReady, setReady] = useState(false);
  const leave = useEffectEvent(async () => {
    await restorePortraitMode();
    await pause(turningMs);
    route.close();
  });
  useBackGuard((way) => way === "elsewhere"); // before he is back, the screen has to be turned
  useEffect(() => {
    const turning = turnWhenArrived(route);
    void turning.then(() => pause(turningMs)).then(() => setReady(true));
    const ending = whenScreenIsLeft(route, () => void leave());
    return () => {
      ending.dispose();
      void turning.then(restorePortraitMode);
    };
  }, [route]);
  useSeen(page, (isSeen) => !isSeen && route.isOpen && player.pause());
  return (
    <div ref={page} className={styles.page}>
      <div className={styles.picture} data-ready={isReady}>
        <VideoPlace player={player} />
      </div>
      {isReady && <ShortVideoLandscapeControls player={player} title={title} onBack={() => void leave()} />}
    </div>
  );
}

/** Before that, what lies below the page would be seen on its side. */
async function turnWhenArrived(route: StackRoute): Promise<void> {
  await pause(route.transitionMs);
  if (route.isOpen) await enterLandscapeFullScreen();
}
