import { beforeEach, expect, test, vi } from "vitest";
import { ApiResponse } from "../../core/net/api_response.ts";
import { StorageService } from "../../core/storage/storage_service.ts";
import { slowBackend } from "../../core/testing/fake_backend.ts";
import { channelsWith } from "./match_channels.ts";
import { matchSports } from "./match_sports.ts";
import { answerOf, askForMatchesAhead, fetchChannels, takeMatchesAskedAhead } from "./matches_ahead.ts";

const [football, basketball] = [matchSports[0]!, matchSports[1]!];
const key = `resource_list_${football.customChannels}`;
const opensWith = (entries: Parameters<typeof channelsWith>[0]) => channelsWith(entries)[1]!;

let { calls, answer } = {} as ReturnType<typeof slowBackend>;

beforeEach(async () => {
  vi.useFakeTimers();
  ({ calls, answer } = slowBackend());
  await StorageService.remove(key);
});

test("on a first start the tab gets the channels and the matches that were asked for, each once", async () => {
  void askForMatchesAhead();
  const channels = fetchChannels(football.customChannels);
  expect(calls).toHaveLength(1);
  await answer("list", []);
  expect((await channels).data).toEqual([]);
  expect(StorageService.getString(key)).toBe("[]");

  const channel = opensWith([]);
  expect(takeMatchesAskedAhead(basketball, channel)).toBeUndefined();
  expect(takeMatchesAskedAhead(football, channelsWith([])[2]!)).toBeUndefined();
  const asked = takeMatchesAskedAhead(football, channel)!;
  await answer("matchAll", [{ id: 7 }]);
  expect((await asked.reply).data).toMatchObject([{ id: 7 }]);
  expect(takeMatchesAskedAhead(football, channel)).toBeUndefined();
  void fetchChannels(football.customChannels);
  expect(calls).toHaveLength(1);
});

test("known channels aren't waited for, and old scores aren't shown", async () => {
  await StorageService.writeJson(key, []);
  const asking = askForMatchesAhead();
  await answer("matchAll", [{ id: 7 }]);
  await asking;
  expect(takeMatchesAskedAhead(football, opensWith([]))?.matches).toMatchObject([{ id: 7 }]);

  void askForMatchesAhead();
  await answer("matchAll", [{ id: 7 }]);
  await vi.advanceTimersByTimeAsync(10_000);
  expect(takeMatchesAskedAhead(football, opensWith([]))).toBeUndefined();
});

test("what was asked for ahead and got lost is asked for again", async () => {
  void askForMatchesAhead();
  const channels = fetchChannels(football.customChannels);
  await answer("list", null);
  await answer("list", [{ id: 3, title: "中超", content: "3" }]);
  expect((await channels).data).toMatchObject([{ title: "中超" }]);

  void askForMatchesAhead();
  const asked = takeMatchesAskedAhead(football, opensWith([{ id: 3, title: "中超", content: "3" }]))!;
  const matches = answerOf(asked.reply, async () => ApiResponse.of([]));
  await answer("matchCustom", null);
  expect((await matches).success).toBe(true);
});
