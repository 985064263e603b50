import { Emitter } from "../../kit/emitter.ts";

/** What the user does with the main tabs, for the pages that stand under them. Each event carries a tab's path. */
export const MainTabEvents = {
  selected: new Emitter<string>(),
  /** Two quick taps on a tab: its page goes back to what matters most in it. */
  tappedTwice: new Emitter<string>(),
};
