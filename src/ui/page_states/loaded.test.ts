import { expect, test, vi } from "vitest";
import { ApiResponse } from "../../core/net/api_response.ts";
import { unreachable } from "../../core/testing/fake_backend.ts";
import { Loaded } from "./loaded.ts";

test("a list that can't be renewed stays outdated when one of its rows changes", async () => {
  let reply: ApiResponse<string[]> = ApiResponse.of(["一"]);
  const rows = new Loaded(
    async () => reply,
    () => {},
  );
  await rows.load();
  reply = ApiResponse.failed(500, "down");
  await rows.load();
  rows.change((known) => [...known, "二"]);
  expect([rows.data, rows.isCurrent, rows.failures]).toEqual([["一", "二"], false, 1]);
});

test("what got lost comes by itself, and until then the page says that it has failed", async () => {
  vi.useFakeTimers();
  const replies = [unreachable, unreachable, ApiResponse.of("公告")];
  const states: string[] = [];
  const title = new Loaded<string>(
    async () => replies.shift()!,
    () => states.push(title.state),
  );
  await title.load();
  await vi.advanceTimersByTimeAsync(60_000);
  expect(states).toEqual(["failure", "failure", "success"]);
});
