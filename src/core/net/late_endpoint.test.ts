import { expect, test } from "vitest";
import { ApiResponse } from "./api_response.ts";
import { lateEndpoint } from "./late_endpoint.ts";

test("an endpoint answers with what its file gives, and fails when that doesn't come", async () => {
  const double = lateEndpoint(async () => async (value: number) => ApiResponse.of(2 * value));
  expect(await double(4)).toEqual(ApiResponse.of(8));
  const lost = lateEndpoint(() => Promise.reject(new Error("offline")));
  expect((await lost()).success).toBe(false);
});
