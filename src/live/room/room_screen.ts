import { createContext, use } from "react";

/** How the room's page is looked at, for the views around the picture. */
export interface RoomScreen {
  /** The phone lies on its side, or the picture fills it. */
  isLying: boolean;
  /** They come and go with a tap on the picture. On a lying phone everything else does so with them. */
  areControlsShown: boolean;
  /** For what can only be done upright, such as writing. */
  turnUpright: () => Promise<void>;
}

export const RoomScreenContext = createContext<RoomScreen | null>(null);

export function useRoomScreen(): RoomScreen {
  const screen = use(RoomScreenContext);
  if (!screen) throw new Error("Only views of a live room's page know its screen");
  return screen;
}
