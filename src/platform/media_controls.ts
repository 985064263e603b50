import { type Disposable, disposable } from "../kit/disposable.ts";

interface MediaActions {
  play: () => void;
  pause: () => void;
  stop: () => void;
}

/** What the phone shows about the sound of an app that isn't seen, with buttons. */
export const MediaControls = {
  show(about: { title: string; artist: string }, actions: MediaActions): Disposable {
    const { mediaSession } = navigator;
    if (!mediaSession) return disposable(() => {});
    const { play, pause, stop } = actions;
    const act = (run: () => void, state: MediaSessionPlaybackState) => () => {
      run();
      mediaSession.playbackState = state;
    };
    mediaSession.metadata = new MediaMetadata(about);
    mediaSession.playbackState = "playing";
    mediaSession.setActionHandler("play", act(play, "playing"));
    mediaSession.setActionHandler("pause", act(pause, "paused"));
    mediaSession.setActionHandler("stop", act(stop, "none"));
    return disposable(() => {
      mediaSession.metadata = null;
      mediaSession.playbackState = "none";
      for (const action of ["play", "pause", "stop"] as const) mediaSession.setActionHandler(action, null);
    });
  },

  /** Lets the phone open its small window when the user leaves the app; not every browser does. */
  offerSystemWindow(open: (() => void) | null): void {
    try {
      // TypeScript's list of actions is older
      navigator.mediaSession?.setActionHandler("enterpictureinpicture" as MediaSessionAction, open);
    } catch {
      // The stream goes on as sound.
    }
  },
};
