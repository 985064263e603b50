import { Emitter } from "../kit/emitter.ts";
import { handIn } from "../kit/hand_in.ts";

/** What the live player, the background sound and the live room do when the app goes and comes. */
export interface LivePlayback {
  /** Whether a live room is open. */
  readonly hasLiveController: boolean;
  /** Whether one is seen or heard somewhere, such as in the small window. */
  readonly isPlaying: boolean;
  /** Whether leaving the app paused the player because it may not sound in the background. */
  readonly pausedForDisabledBackgroundAudio: boolean;
  onEnterBackground(): Promise<void>;
  /** `secondsAway` is null when the app had not been in the background. */
  onEnterForeground(secondsAway: number | null): Promise<void>;
  onDetached(): Promise<void>;
  /** Ends all sound and every window. */
  stopAll(): void;
}

/** Filled by the live player while it is there. */
export const livePlayback = handIn("the live playback", (): LivePlayback | null => null);

export const isLiveRoomPlaying = (): boolean => livePlayback.isFilled() && livePlayback()?.isPlaying === true;

/** For whoever makes sounds of his own, and for the end of the app. */
export function stopAllLivePlayback(): void {
  if (livePlayback.isFilled()) livePlayback()?.stopAll();
}

/** Makes every recorded video wait, for whoever asks the user something over it. */
export const videoPause = new Emitter();
