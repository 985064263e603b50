/*
 * Builds a fake live controller for tests out of plain objects, spies and emitters. The emitters
 * for messages and for events sit inside the controller and are also handed back beside it, so
 * what a test emits reaches whoever has subscribed through the controller. The user is signed in
 * on the shared Session, which outlives the call.
 */
import { vi } from "vitest";
import { Session } from "../../core/session.ts";
import { Emitter } from "../../kit/emitter.ts";
import type { LivePageController } from "../room/live_page_controller.ts";
import { ChatInfoModel, LiveRoomDetailModel } from "../room/live_room_api.ts";
import { RoomMessage } from "../room/room_message.ts";
import type { LiveRoomUiEvent } from "../room/room_message_store.ts";

/** A live room of which the test says what happens in it, with a user who is signed in. */
export function fakeLive(changes: Partial<LivePageController> = {}) {
  Object.assign(Session, { token: "t", userId: "7" });
  const heard = new Emitter<RoomMessage>();
  const events = new Emitter<LiveRoomUiEvent>();
  // The changes come last and replace whole members, not parts of them: a test that passes its own
  // messages must bring events and newestId along, and the events returned below are then no
  // longer those in live.
  const live = {
    roomId: 5,
    detail: LiveRoomDetailModel.create({ liveId: 5, expertId: "1001" }),
    chatInfo: ChatInfoModel.create(),
    room: { heard },
    returns: new Emitter(),
    draft: { sent: new Emitter() },
    messages: { events, newestId: 40, addOwn: vi.fn() },
    isMuted: false,
    isFollowed: false,
    logAction: vi.fn(),
    toggleFollowExpert: vi.fn(),
    // Code that subscribes gets a function to unsubscribe with, though it does nothing.
    subscribe: () => () => {},
    ...changes,
  } as unknown as LivePageController;
  const hear = (message: Partial<RoomMessage>) => heard.emit(RoomMessage.create(message));
  return { live, hear, events };
}
