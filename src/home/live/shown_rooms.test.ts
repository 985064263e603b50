/*
 * Checks how many rooms a folded grid shows.
 */
import { expect, test } from "vitest";
import { LiveInfoModel } from "../../live/room/live_room_api.ts";
import { countShownRooms } from "./shown_rooms.ts";

test.each([
  [10, 3, 6],
  [10, 9, 10],
  [10, 7, 8],
  [8, 8, 8],
  [6, 1, 6],
  [1, 0, 1],
])("of %i rooms, %i of them on air, %i are shown at first", (count, living, shown) => {
  // For 3 on air, indexes 0 to 2 get status 1, the others 0.
  const rooms = Array.from({ length: count }, (_, index) =>
    LiveInfoModel.fromJson({ status: Number(index < living) }),
  );
  expect(countShownRooms(rooms)).toBe(shown);
});
