import { Container } from "../../kit/container.ts";
import { useRoute } from "../../kit/page_stack_view.tsx";
import { LiveOverlayManager } from "../player/live_overlay_manager.ts";

/** For a way out of the room that also ends its stream, which would otherwise go on in the small window. */
export function useCloseRoom(): () => void {
  const route = useRoute();
  return () => {
    Container.find(LiveOverlayManager).send("roomClosed");
    route.close();
  };
}
