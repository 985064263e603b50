/** What the user sees of a live stream. */
export const AppLivePlayerState = {
  /** A stream is being opened, and has shown nothing yet. */
  firstLoad: "firstLoad",
  /** It stands still after it had shown a picture. */
  loading: "loading",
  playing: "playing",
  /** It has not begun after several tries. */
  failedBeforePlay: "failedBeforePlay",
  networkDisconnected: "networkDisconnected",
  /** It is over, or several tries haven't brought it back. */
  leave: "leave",
  /** There is no stream, or it has been paused. */
  unknown: "unknown",
} as const;
export type AppLivePlayerState = (typeof AppLivePlayerState)[keyof typeof AppLivePlayerState];

/** Whether the user waits for a picture that is about to come. */
export const isLoadingPicture = (state: AppLivePlayerState): boolean =>
  state === AppLivePlayerState.firstLoad || state === AppLivePlayerState.loading;
