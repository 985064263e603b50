import { expect, test, vi } from "vitest";
import { StorageService } from "../../core/storage/storage_service.ts";
import { slowBackend } from "../../core/testing/fake_backend.ts";
import { openController } from "../../kit/testing/open_controller.ts";
import { MatchChannelController } from "./match_channel_controller.ts";
import { matchSports } from "./match_sports.ts";

test("the editors' channels that got lost at a first start come later, and the user stays where he is", async () => {
  vi.useFakeTimers();
  const football = matchSports[0]!;
  await StorageService.remove(`resource_list_${football.customChannels}`);
  const { answer } = slowBackend();
  const controller = openController(new MatchChannelController(football));
  const titles = () => controller.channels.map(({ title }) => title);
  await answer("list", null);
  expect(titles()).toEqual(["关注", "全部", "进行中", "赛程", "赛果"]);
  await vi.advanceTimersByTimeAsync(10_000);
  await answer("list", [{ id: 3, title: "中超", content: "3" }]);
  expect(titles()).toEqual(["关注", "中超", "全部", "进行中", "赛程", "赛果"]);
  expect(titles()[controller.tabs.index]).toBe("全部");
});
