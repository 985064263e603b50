/** Where the stream of a live room is. */
type StreamPlace =
  | "nobody"
  /** On the room's own page. */
  | "page"
  /** In the small window above the app's other pages. */
  | "floatingWindow"
  /** In the phone's own small window, above other apps. */
  | "systemWindow"
  /** Heard, while another app is seen. */
  | "background";

export interface StreamOwner {
  place: StreamPlace;
  /** Where it goes on when the user comes back to the app. */
  home: "nobody" | "page" | "floatingWindow";
}

export type StreamOwnerEvent =
  /** The room's page is on top: it has opened, or what covered it has closed. */
  | "roomShown"
  /** The room's page has closed, or another page covers it. */
  | "roomLeft"
  | "windowClosed"
  | "systemWindowOpened"
  | "appLeft"
  | "appSeen"
  /** There is nothing more to see in it, for this user at least. */
  | "roomEnded"
  /** The user has left it for good, or was thrown out. */
  | "roomClosed";

/** What the user, and the state of the stream, allow at the moment. */
interface StreamLimits {
  mayFloat: boolean;
  maySoundInBackground: boolean;
}

type Move = StreamOwner | ((owner: StreamOwner, limits: StreamLimits) => StreamOwner);

export const nobody: StreamOwner = { place: "nobody", home: "nobody" };
const onPage: StreamOwner = { place: "page", home: "page" };
const inWindow: StreamOwner = { place: "floatingWindow", home: "floatingWindow" };

const goHome: Move = ({ home }) => ({ place: home, home });
const goSilent: Move = ({ home }) => ({ place: "nobody", home });
const goOutside: Move = ({ home }) => ({ place: "systemWindow", home });
/** The user looks at the app while the phone's window is open. */
const floatLater: Move = (_, { mayFloat }) =>
  mayFloat ? { place: "systemWindow", home: "floatingWindow" } : nobody;
const floatOrEnd: Move = (_, { mayFloat }) => (mayFloat ? inWindow : nobody);
const soundOrWait: Move = ({ home }, { maySoundInBackground }) => ({
  place: maySoundInBackground ? "background" : "nobody",
  home,
});

/** What each event does in each place; without an entry, nothing. */
const moves: Record<StreamPlace, Partial<Record<StreamOwnerEvent, Move>>> = {
  nobody: {
    roomShown: onPage,
    roomLeft: nobody,
    windowClosed: nobody,
    appSeen: goHome,
  },
  page: {
    roomLeft: floatOrEnd,
    systemWindowOpened: goOutside,
    appLeft: soundOrWait,
  },
  floatingWindow: {
    roomShown: onPage,
    windowClosed: nobody,
    systemWindowOpened: goOutside,
    // Only a room that is open is heard in the background.
    appLeft: goSilent,
  },
  systemWindow: {
    roomShown: onPage,
    roomLeft: floatLater,
    windowClosed: goSilent,
    appSeen: goHome,
    roomEnded: nobody,
  },
  background: {
    systemWindowOpened: goOutside,
    windowClosed: goSilent,
    appSeen: goHome,
    roomEnded: nobody,
  },
};

export function ownerAfter(owner: StreamOwner, event: StreamOwnerEvent, limits: StreamLimits): StreamOwner {
  if (event === "roomClosed") return nobody;
  const move = moves[owner.place][event];
  return typeof move === "function" ? move(owner, limits) : (move ?? owner);
}
