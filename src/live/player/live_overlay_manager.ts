/*
 * Decides where the stream of a live room is and brings players, windows and media controls in
 * line with that. Page changes, room phases, the phone's own window and the leaving of the app
 * become events for send(), where ownerAfter() picks the next owner from the present one and two
 * permissions. follow() then applies the owner, and stopAll() goes the same way with an owner set
 * by hand. Because follow() also runs when nothing has changed, its steps must bear repeating.
 */
import { type LivePlayback, livePlayback } from "../../core/live_playback.ts";
import { AppLogger } from "../../core/log/app_logger.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { Container } from "../../kit/container.ts";
import { type Disposable, DisposableStore, disposable, MutableDisposable } from "../../kit/disposable.ts";
import { Service } from "../../kit/service.ts";
import { AppState } from "../../platform/app_state.ts";
import { MediaControls } from "../../platform/media_controls.ts";
import { AppSocketClient } from "../../socket/app_socket_client.ts";
import type { LiveRoom } from "../room/live_room.ts";
import { showFloatingWindow } from "./in_app_floating_window.tsx";
import { LiveAudioService } from "./live_audio_service.ts";
import { LivePlayerController } from "./live_player_controller.ts";
import { promptOverlayPermission } from "./overlay_permission_prompt.ts";
import { eventOfPage } from "./overlay_route_policy.ts";
import { AppLivePlayerState, isLoadingPicture } from "./player_state.ts";
import { nobody, ownerAfter, type StreamOwner, type StreamOwnerEvent } from "./stream_owner.ts";
import { VideoSettings } from "./video_settings.ts";

/** The phone's own small window opens shortly after the app has been left. */
const windowOpeningMs = 200;

/** Knows to whom the stream of a live room belongs, and hands it on. */
export class LiveOverlayManager extends Service implements LivePlayback {
  /**
   * The place is where the stream is now, the home where its picture belongs. They can differ:
   * after the app has been left the place may be "nobody" while the home remains. The object is
   * replaced as a whole, and send() tells a change by identity.
   */
  owner: StreamOwner = nobody;
  /** The room whose stream it is. */
  room: LiveRoom | null = null;
  /**
   * Set when leaving the app has silenced a stream that still has a home; cleared on the return.
   */
  pausedForDisabledBackgroundAudio = false;

  /** The room was heard until the user came back, and its picture may be on its way. */
  private wasHeard = false;
  private readonly player = Container.find(LivePlayerController);
  private readonly audio = Container.find(LiveAudioService);
  /** The room whose page is open, on top or below others. */
  private pageRoom: LiveRoom | null = null;
  /**
   * One subscription at a time: holding the next room's replaces that of the room before.
   */
  private readonly roomChanges = this.own(new MutableDisposable());
  private readonly window = this.own(new MutableDisposable());
  private readonly leaving = this.own(new MutableDisposable());

  override onInit(): void {
    this.own(AppRouter.stack.changes.on(() => this.followPages()));
    this.own(this.player.stream.player.systemWindow.on((isOpen) => this.followSystemWindow(isOpen)));
    this.own(livePlayback.fill(() => this));
  }

  override onClose(): void {
    this.audio.stop();
    this.player.stop();
    this.room?.setWatched("window", false);
  }

  get hasLiveController(): boolean {
    return this.pageRoom !== null;
  }

  get isPlaying(): boolean {
    return this.owner.place !== "nobody";
  }

  /** To be called by the room's page, and disposed with it. */
  openPage(room: LiveRoom): Disposable {
    // Has to be set before followPages(), which turns back at a room's page as long as no room is
    // known.
    this.pageRoom = room;
    this.followPages();
    return disposable(() => {
      // Another room's page may have opened before this one is disposed, and its room must stay.
      if (this.pageRoom !== room) return;
      this.pageRoom = null;
      // The owner may still keep the room, in a window for example, so the name is worked out anew
      // and not just removed.
      this.nameRoom();
    });
  }

  send(event: StreamOwnerEvent): void {
    const { state, player } = this.player.stream;
    const mayPlay = this.room?.shouldPlayStream === true;
    // After sound in the background the picture loads first. Counting that as playing lets the
    // window open when the user goes straight on to another page.
    const isPlaying = state === AppLivePlayerState.playing || (this.wasHeard && isLoadingPicture(state));
    const before = this.owner;
    // The two permissions differ: a loading stream may go on as sound but float only if it was
    // heard just before, and a muted one may float but has nothing to give in the background.
    this.owner = ownerAfter(before, event, {
      mayFloat: mayPlay && isPlaying && VideoSettings.floatsInApp(),
      maySoundInBackground:
        mayPlay &&
        (isPlaying || isLoadingPicture(state)) &&
        !player.isMuted &&
        VideoSettings.soundsInBackground(),
    });
    if (this.owner !== before)
      AppLogger.info("LiveOverlay", event, { roomId: this.room?.roomId, from: before.place, ...this.owner });
    // Needed even with the same owner: a room that has ended may keep its window while its player
    // has to stop.
    this.follow();
  }

  /** Silences everything that plays in live rooms. */
  stopAll(): void {
    this.owner = nobody;
    this.follow();
  }

  async onEnterBackground(): Promise<void> {
    const leave = () => {
      this.send("appLeft");
      const { place, home } = this.owner;
      this.pausedForDisabledBackgroundAudio = place === "nobody" && home !== "nobody";
    };
    // The wait lets the phone's window report itself before "appLeft" is judged. Who returns
    // within 200 ms clears the timer, and the event is not sent.
    this.leaving.hold(this.after(windowOpeningMs, leave));
  }

  async onEnterForeground(): Promise<void> {
    this.leaving.clear();
    this.pausedForDisabledBackgroundAudio = false;
    // Must be read before "appSeen" changes the owner.
    this.wasHeard = this.owner.place === "background";
    this.send("appSeen");
    this.followPages(); // a notice may have opened another one meanwhile
    if (this.owner.place === "page" && this.room?.playsToTheEnd) void promptOverlayPermission();
  }

  async onDetached(): Promise<void> {
    this.stopAll();
  }

  private followPages(): void {
    const event = eventOfPage(AppRouter.stack.topPage?.name ?? "");
    if (event === "roomShown") {
      if (!this.pageRoom) return; // its page has yet to load
      // Comes before send(), which judges by this.room whether the stream may play.
      this.followRoom(this.pageRoom);
    }
    if (event) this.send(event);
  }

  private followRoom(room: LiveRoom): void {
    // Compares objects, so a new LiveRoom with the same id is taken over as well.
    if (room === this.room) return;
    this.room?.setWatched("window", false);
    this.room = room;
    this.wasHeard = false;
    this.roomChanges.hold(disposable(room.subscribe("", () => this.followPhase(room))));
  }

  /**
   * Other phases can still change whether the stream may play, so the owner is applied again
   * without an event.
   */
  private followPhase({ phase }: LiveRoom): void {
    if (phase === "left") this.send("roomClosed");
    else if (phase === "ended" || phase === "wall") this.send("roomEnded");
    else this.follow();
  }

  /**
   * When follow() itself closes that window the place has already moved on, and the report is
   * ignored. Otherwise the app's state tells a return to the app from a window that was closed.
   */
  private followSystemWindow(isOpen: boolean): void {
    if (isOpen) this.send("systemWindowOpened");
    else if (this.owner.place === "systemWindow")
      this.send(AppState.current === "resumed" ? "appSeen" : "windowClosed");
  }

  /** Puts picture, sound and windows where the owner wants them; what is there already stays. */
  private follow(): void {
    const { player, audio, room } = this;
    const { place, home } = this.owner;
    if (!room) return;
    // The background sound ends before the player starts below, so that the two are not heard
    // together.
    if (place !== "background") audio.stop();
    if (place !== "systemWindow") player.stream.player.closeSystemWindow();
    if (place === "nobody") player.stop();
    else if (place === "background") audio.start(room, player, () => this.send("windowClosed"));
    else player.play(room);

    const mayLeave = (place === "page" || place === "floatingWindow") && VideoSettings.floatsOutside();
    // Null takes the offer back.
    MediaControls.offerSystemWindow(mayLeave ? () => player.stream.player.openSystemWindow() : null);

    // Goes by the home, so the window can outlast a time when the stream is silent or elsewhere.
    const isFloating = home === "floatingWindow";
    if (!isFloating) this.window.clear();
    else if (!this.window.value) this.window.hold(this.openWindow(room));
    room.setWatched("window", isFloating || place === "systemWindow");
    this.nameRoom();
    this.notify();
  }

  /**
   * The room must stay alive for the window after its page has closed; both parts end together.
   */
  private openWindow(room: LiveRoom): Disposable {
    const parts = new DisposableStore();
    parts.add(room.keepAlive());
    parts.add(showFloatingWindow(this));
    return parts;
  }

  /** The server tells what happens in a room only to those who name it. */
  private nameRoom(): void {
    // An open page comes first, even if the stream belongs to nobody. With neither page nor home
    // the room is null, and so are both parameters.
    const room = this.pageRoom ?? (this.owner.home === "nobody" ? null : this.room);
    AppSocketClient.setHeartbeatParams({ tag: room && 1, data: room && String(room.roomId) });
  }
}
