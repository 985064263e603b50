import { Emitter } from "../../kit/emitter.ts";

/** What the user does with the main tabs, for the pages that stand under them. */
export const MainTabEvents = {
  /** Carries the tab's path. */
  selected: new Emitter<string>(),
  /** Two quick taps on a tab: its page goes back to what matters most in it. Carries the tab's path. */
  tappedTwice: new Emitter<string>(),
  /** Told by 发现 about itself: whether it shows its videos, which reach down to the tab bar. */
  videosShown: new Emitter<boolean>(),
};
