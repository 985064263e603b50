/**
 * What moves a list. It jumps to a row because its page has asked for that, such as for the first match to come: at once,
 * and again when rows on the way turn out higher than they were thought to be, until it stands there or is touched.
 */
export type ListMover =
  /** It stands still; the browser may still keep the rows on the screen in place. */
  | "nobody"
  /** A finger, the wheel or a key, from the first touch until the list has come to rest. */
  | "user"
  /** It goes to its goal at once. */
  | "jump"
  /** It goes there before the user's eyes. */
  | "glide";

export type ListEvent =
  /** Also by a finger on the head above the list. */
  | "touched"
  /** `toRow()` of the list's `ScrollController`. */
  | "jumpWanted"
  /** `toTop()`, `toNewest()`, or a `toRow()` that glides. */
  | "glideWanted"
  /** The head above the list goes back to the top of the page, and the list with it. */
  | "takenAlong"
  /** Rows that were only thought of before are on the page. */
  | "rowsDrawn"
  /** Rows have come or gone, and those on the screen are back in their place. This ends a browser's glide. */
  | "rowsPutBack"
  /** The browser says that the list has come to rest. */
  | "rested"
  /** It has come to rest, and the browser has told nobody. */
  | "stalled"
  /** The goal is reached. */
  | "arrived";

/** What each event makes of it; without an entry, nothing. A "jump" or "glide" takes its next step then. */
const moves: Record<ListMover, Partial<Record<ListEvent, ListMover>>> = {
  nobody: {
    touched: "user",
    jumpWanted: "jump",
    glideWanted: "glide",
  },
  user: {
    jumpWanted: "jump",
    glideWanted: "glide",
    takenAlong: "nobody",
    rested: "nobody",
  },
  jump: {
    touched: "user",
    jumpWanted: "jump",
    glideWanted: "glide",
    takenAlong: "nobody",
    rowsDrawn: "jump",
    rowsPutBack: "jump",
    rested: "jump",
    arrived: "nobody",
  },
  glide: {
    touched: "user",
    jumpWanted: "jump",
    glideWanted: "glide",
    takenAlong: "nobody",
    rowsPutBack: "glide",
    rested: "glide",
    stalled: "glide",
    arrived: "nobody",
  },
};

export const moverAfter = (mover: ListMover, event: ListEvent): ListMover | undefined => moves[mover][event];
