import { expect, test, vi } from "vitest";
import { Part, Viewers } from "../../kit/sight.tsx";
import { AppState } from "../../platform/app_state.ts";
import { Connectivity } from "../../platform/connectivity.ts";
import { refuse, unreachable } from "../testing/fake_backend.ts";
import { ApiResponse } from "./api_response.ts";
import { NextTry } from "./next_try.ts";

/** Something that is asked for at once, and the seconds at which that happened. */
function startAsking(reply: () => ApiResponse<unknown>) {
  vi.useFakeTimers({ now: 0 });
  vi.spyOn(Math, "random").mockReturnValue(0);
  const asked: number[] = [];
  const nextTry = new NextTry();
  const ask = () => {
    asked.push(Date.now() / 1_000);
    nextTry.begin(ask);
    nextTry.end(reply());
  };
  ask();
  return { asked, ask, nextTry, pass: (seconds: number) => vi.advanceTimersByTimeAsync(seconds * 1_000) };
}

test.each([
  ["got lost", unreachable],
  ["was too much for the backend", ApiResponse.failed(429, "请求过于频繁")],
  ["was asked for during a maintenance", ApiResponse.failed(503, "", "系统维护中")],
])("what %s is asked for after pauses that grow, until it is there", async (_, failure) => {
  let reply: ApiResponse<unknown> = failure;
  const { asked, pass } = startAsking(() => reply);
  await pass(200);
  expect(asked).toEqual([0, 5, 15, 35, 75, 115, 155, 195]);
  reply = ApiResponse.of(null);
  await pass(1_000);
  expect(asked.splice(8)).toEqual([235]);
  expect(vi.getTimerCount()).toBe(0);
});

test("loads that fail together don't make the pauses longer", async () => {
  const { asked, ask, pass } = startAsking(() => unreachable);
  ask();
  await pass(1);
  ask();
  await pass(40);
  expect(asked).toEqual([0, 0, 1, 6, 16, 36]);
});

test("what the backend refuses isn't asked for again", async () => {
  const { asked, pass } = startAsking(() => refuse("已下架"));
  await pass(1_000);
  Connectivity.changes.emit(true);
  await pass(1);
  expect(asked).toEqual([0]);
});

test("nobody asks in the background, and whoever comes back needn't wait", async () => {
  const { asked, nextTry, pass } = startAsking(() => unreachable);
  const enter = (state: typeof AppState.current) => {
    AppState.current = state;
    AppState.changes.emit(state);
  };
  enter("paused");
  await pass(100);
  enter("resumed");
  expect(asked).toEqual([0, 100]);
  enter("paused");
  enter("resumed");
  expect(asked).toEqual([0, 100]);
  nextTry.dispose();
  await pass(100);
  expect(asked).toEqual([0, 100]);
});

test("what waits behind a hidden view is asked for when another view shows it, too", async () => {
  const viewers = new Viewers();
  const hidden = new Part(null, false);
  viewers.add(hidden);
  const { asked, nextTry, pass } = Viewers.makeFor(viewers, () => startAsking(() => unreachable));
  await pass(50);
  Connectivity.changes.emit(true);
  await pass(50);
  expect(asked).toEqual([0]);
  viewers.add(new Part(null, true));
  expect(asked).toEqual([0, 100]);
  nextTry.dispose();
});
