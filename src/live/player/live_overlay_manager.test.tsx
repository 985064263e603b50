/*
 * Runs the manager with the real page stack, player controller and audio service, on fake players,
 * a fake backend and a fake clock. Each test starts from enterRoom(), which opens a room that
 * plays and hands out now(). That pairs the owner's place with the number of open players, so one
 * expectation shows both where the stream is and that nothing sounds twice. The delays of the
 * manager and the audio service run off only when a test moves the clock.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { stopAllLivePlayback } from "../../core/live_playback.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { liveRoomPath } from "../../core/navigation/live_room_path.ts";
import { Session } from "../../core/session.ts";
import { StorageService } from "../../core/storage/storage_service.ts";
import { fakeBackend } from "../../core/testing/fake_backend.ts";
import { openController } from "../../kit/testing/open_controller.ts";
import { OverlayPermission } from "../../platform/overlay_permission.ts";
import { AppSocketClient } from "../../socket/app_socket_client.ts";
import { LiveRoom } from "../room/live_room.ts";
import { LiveRoomDetailModel } from "../room/live_room_api.ts";
import { FakeStreamPlayer } from "../testing/fake_stream_player.ts";
import { LiveAudioService } from "./live_audio_service.ts";
import { LiveOverlayManager } from "./live_overlay_manager.ts";
import { LivePlayerController } from "./live_player_controller.ts";

const { stack } = AppRouter;
const open = (name: string) => stack.push({ name, kind: "page", render: () => null });
/**
 * The async variant also lets promises settle between the timers.
 */
const pass = (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1_000);

beforeEach(async () => {
  vi.useFakeTimers();
  // Granted unless a test says otherwise, so that coming back to the app raises no question.
  vi.spyOn(OverlayPermission, "has").mockResolvedValue(true);
  fakeBackend({});
  await StorageService.open();
  // The stack is shared by the tests; pages left on it by one would decide about the stream in the
  // next.
  stack.reset({ name: "/main", kind: "page", render: () => null });
});
afterEach(() => {
  vi.useRealTimers();
});

/** A room that plays on its page. */
function enterRoom() {
  const room = openController(
    new LiveRoom(LiveRoomDetailModel.fromJson({ liveId: 5, status: 1, watch: 1, url: "a" })),
  );
  const video = new FakeStreamPlayer();
  const sounds: FakeStreamPlayer[] = [];
  const makeSound = () => {
    const sound = new FakeStreamPlayer();
    sounds.push(sound);
    return sound;
  };
  // Both services have to be in the container before the manager is made, because its fields look
  // them up during construction.
  openController(new LivePlayerController(video), LivePlayerController);
  openController(new LiveAudioService(makeSound), LiveAudioService);
  const manager = openController(new LiveOverlayManager());
  // The manager hears of this page while it knows no room for it and ignores it; openPage() then
  // brings the room and runs the same step again.
  const page = open(liveRoomPath);
  const opening = manager.openPage(room);
  // Until this the stream doesn't count as playing, and another page would get no floating window.
  video.events.emit("playing");
  /** Where the stream is, and how many things can be heard. */
  const now = () => [manager.owner.place, [video, ...sounds].filter(({ isOpen }) => isOpen).length];
  return { manager, room, page, opening, video, sounds, now };
}

test("the stream goes to the window without a break, back to its page, and ends where another sound begins", () => {
  const { page, video, now } = enterRoom();
  expect(now()).toEqual(["page", 1]);
  open("/expert/detail");
  expect(now()).toEqual(["floatingWindow", 1]);
  stack.pop();
  expect(now()).toEqual(["page", 1]);
  expect(stack.top).toBe(page);
  // Still the first opening after the way out and back: the room is the same and the stream open,
  // so play() resumes it.
  expect(video.opened).toHaveLength(1);
  // The login lies on top of the room's page, yet the stream stays with the page.
  open("/login");
  expect(now()).toEqual(["page", 1]);
  stack.pop();
  open("/competition/competitiondetail");
  expect(now()).toEqual(["floatingWindow", 1]);
  // Reaches the manager through livePlayback, which it has filled in onInit().
  stopAllLivePlayback();
  expect(now()).toEqual(["nobody", 0]);
  stack.pop();
  expect(now()).toEqual(["page", 1]);
});

test("the small window is silent once its room has stopped for good, and closes when its viewer is blocked", async () => {
  const { now } = enterRoom();
  // Signed in as user 7, whom the last message names; the one about user 8 must change nothing.
  Object.assign(Session, { token: "t", userId: "7" });
  const hear = (tag: string, data: object) =>
    AppSocketClient.receive({ type: 2, tag, data: JSON.stringify(data) });
  open("/expert/detail");
  // Tag 6 is another room, so its end must not touch room 5.
  hear("6", { type: 0, status: 2 });
  hear("5", { type: 3 });
  hear("5", {});
  hear("5", { type: 10, userId: 8 }); // another viewer was blocked
  hear("5", { type: 0, status: 2 });
  // The end is not acted on at once. Within the next three seconds the player stops, while the
  // window stays.
  expect(now()).toEqual(["floatingWindow", 1]);
  await pass(3);
  expect(now()).toEqual(["floatingWindow", 0]);
  hear("5", { type: 10, userId: 7 });
  expect(now()).toEqual(["nobody", 0]);
});

test("a room that was left while the small window is switched off is silent", async () => {
  // The manager reads the setting anew with each event, so it need only be stored before the page
  // closes.
  await StorageService.write("videoAutoOverlayInternal", false);
  const { page, now } = enterRoom();
  page.close();
  expect(now()).toEqual(["nobody", 0]);
  await StorageService.remove("videoAutoOverlayInternal");
});

test("one sound is heard in the background, whatever the room says meanwhile", async () => {
  const { manager, room, video, sounds, now } = enterRoom();
  await manager.onEnterBackground();
  video.isPaused = true; // a phone does that
  await pass(2);
  // The app counts as left after 0.2 s and the notice is due 3 s later, so the room speaks once
  // before it, at 2 s, and once after it, at 4 s.
  room.notify();
  await pass(2);
  room.notify();
  await pass(5);
  expect(now()).toEqual(["background", 1]);
  // Both times follow() called audio.start() again, which must return early instead of making a
  // second player.
  expect(sounds).toHaveLength(1);
  await manager.onEnterForeground();
  expect(now()).toEqual(["page", 1]);
  // The video was stopped when the notice went up, so it had to be opened again.
  expect(video.isOpen).toBe(true);
  open("/competition/competitiondetail"); // a notice has led there, before there is a picture
  // No "playing" has come since the return; that the room was heard until then lets a loading
  // picture float.
  expect(now()).toEqual(["floatingWindow", 1]);
});

test("a stream that stalls as the user leaves the app is heard when it runs again", async () => {
  const { manager, video, now } = enterRoom();
  video.events.emit("waiting");
  await pass(4);
  await manager.onEnterBackground();
  await pass(1);
  // A loading stream may go on in the background, though it would not be enough for a new floating
  // window.
  expect(now()).toEqual(["background", 1]);
});

test("without sound in the background, a window waits for the user and goes on", async () => {
  const { manager, video, now } = enterRoom();
  open("/expert/detail");
  await manager.onEnterBackground();
  await pass(10);
  expect(now()).toEqual(["nobody", 0]);
  await manager.onEnterForeground();
  video.events.emit("playing");
  expect(now()).toEqual(["floatingWindow", 1]);
});

test("a stream that was paused waits for the user, whatever is opened meanwhile", async () => {
  const { manager, room, video } = enterRoom();
  video.events.emit("paused");
  room.notify();
  open("/expert/detail");
  stack.pop();
  await manager.onEnterBackground();
  await pass(10);
  await manager.onEnterForeground();
  await pass(60);
  expect(video.opened).toHaveLength(1);
  // The same room id in a new object: while the stream is paused play() compares objects, so this
  // counts as opening the room anew.
  manager.openPage(new LiveRoom(room.detail));
  expect(video.opened).toHaveLength(2);
});

test("what was paused in the background is still so when the user comes back", async () => {
  const { manager, video, sounds } = enterRoom();
  await manager.onEnterBackground();
  video.isPaused = true;
  await pass(5);
  // The audio service passes this on to the picture, which then counts as paused, too.
  sounds[0]!.events.emit("paused");
  await manager.onEnterForeground();
  await pass(60);
  // A minute later neither has been opened a second time.
  expect([video.opened.length, sounds[0]!.opened.length]).toEqual([1, 1]);
});

test("a muted room stays so wherever it goes on, and the next one is heard", () => {
  const { manager, room, video } = enterRoom();
  video.isMuted = true;
  open("/expert/detail");
  stack.pop();
  expect(video.isMuted).toBe(true);
  // Another id means another stream, and on starting it play() lifts the mute.
  manager.openPage(new LiveRoom({ ...room.detail, liveId: 6 }));
  expect(video.isMuted).toBe(false);
});

test("who comes back to a room is asked once a week whether it may float above other apps", async () => {
  const { manager } = enterRoom();
  vi.mocked(OverlayPermission.has).mockResolvedValue(false);
  const isAskedAfter = async (days: number) => {
    // Moves the date without firing timers.
    vi.setSystemTime(Date.now() + days * 24 * 3_600_000);
    await manager.onEnterForeground();
    // The manager doesn't wait for the question, so pending promises get a chance to put it up.
    await pass(0);
    const isAsked = stack.top?.kind === "dialog";
    if (isAsked) stack.pop();
    return isAsked;
  };
  // The days add up: asked on day 0, not on day 6, again on day 7.
  expect([await isAskedAfter(0), await isAskedAfter(6), await isAskedAfter(1)]).toEqual([true, false, true]);
  open("/expert/detail");
  // Eight days would be enough, but the page no longer has the stream.
  expect(await isAskedAfter(8)).toBe(false);
});
