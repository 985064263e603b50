/*
 * Checks, row by row, when a room counts as locked until it is paid for.
 */
import { expect, test } from "vitest";
import { LiveRoom } from "./live_room.ts";
import { LiveRoomDetailModel } from "./live_room_api.ts";
import { isPaidRoomLocked } from "./paid_access.ts";

// The columns are the name, the detail, whether the user is signed in, and whether the room is
// locked. With watch 0 and price 18 the answer turns on the rest: a signed-in user is locked out
// by payment before the broadcast (status 0) but not during it (status 1), where a visitor is.
test.each([
  ["a free trial shows only the picture", { status: 1, watch: 2, price: 18 }, true, true],
  ["after it", { status: 1, watch: 3, price: 18 }, true, true],
  ["paid", { status: 1, watch: 1, price: 18 }, true, false],
  ["announced, and not paid yet", { status: 0, watch: 0, price: 18 }, true, true],
  ["announced, and paid", { status: 0, watch: 1, price: 18 }, true, false],
  ["a visitor, without a trial", { status: 1, watch: 0, price: 18 }, false, true],
  ["somebody who is kept out for another reason", { status: 1, watch: 0, price: 18 }, true, false],
  ["free", { status: 0, watch: 0, price: 0 }, false, false],
])("has to be paid: %s", (_, detail, isSignedIn, isLocked) => {
  expect(isPaidRoomLocked(new LiveRoom(LiveRoomDetailModel.fromJson(detail)), isSignedIn)).toBe(isLocked);
});
