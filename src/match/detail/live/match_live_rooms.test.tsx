/*
 * Renders the strip with one room and compares its whole text: a heat of 0 must still be drawn,
 * and a missing one leaves nothing.
 */
import { render } from "@testing-library/react";
import { expect, test } from "vitest";
import { Controller } from "../../../kit/controller.ts";
import { LiveInfoModel } from "../../../live/room/live_room_api.ts";
import type { MatchDetailController } from "../match_detail_controller.ts";
import { MatchLiveRoomListView } from "./match_live_rooms.tsx";

test.each([
  [{ hot: 0 }, "0"],
  [{ hot: 12.5 }, "12.5"],
  [{}, ""],
])("a live room with %j shows %j beside the flame", (room, heat) => {
  const liveRooms = [LiveInfoModel.fromJson({ liveId: 1, ...room })];
  // The list reads nothing but `liveRooms`, so a bare controller with that field will do.
  const match = new (class extends Controller {
    liveRooms = liveRooms;
  })() as unknown as MatchDetailController;
  expect(render(<MatchLiveRoomListView match={match} />).container.textContent).toBe(heat);
});
