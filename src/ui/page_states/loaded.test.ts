import { expect, test } from "vitest";
import { ApiResponse } from "../../core/net/api_response.ts";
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
