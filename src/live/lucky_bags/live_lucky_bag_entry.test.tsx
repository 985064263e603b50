import { renderHook } from "@testing-library/react";
import { expect, test } from "vitest";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { liveRoomPath } from "../../core/navigation/live_room_path.ts";
import { startWithEmptyPages } from "../../core/testing/empty_pages.ts";
import { Emitter } from "../../kit/emitter.ts";
import { fakeLive } from "../testing/fake_live.ts";
import { useBagResults } from "./live_lucky_bag_entry.tsx";
import { LuckyBag } from "./lucky_bag.ts";
import type { RoomBags } from "./room_bags.ts";

test("a room that the user waits for doesn't take the result of a lucky bag, and the prize, from him", () => {
  startWithEmptyPages();
  void AppRouter.open(liveRoomPath);
  const results = new Emitter<LuckyBag>();
  const { live } = fakeLive({ bags: { results } as RoomBags });
  renderHook(() => useBagResults(live, async () => {}));
  const mayOpenPage = AppRouter.markPlaceForPage();
  results.emit(new LuckyBag(live, 3, () => {}));
  expect([AppRouter.stack.top?.kind, mayOpenPage()]).toEqual(["dialog", false]);
});
