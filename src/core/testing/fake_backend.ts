import { vi } from "vitest";
import { AppNetwork } from "../net/api_client.ts";
import { ApiResponse } from "../net/api_response.ts";

type Reply = ApiResponse<unknown> | Promise<ApiResponse<unknown>>;

export const accept = (data: unknown = null): ApiResponse<unknown> =>
  ApiResponse.fromEnvelope({ c: 200, d: data });
export const refuse = (tip: string) => ApiResponse.failed(400, tip, tip);
export const unreachable = ApiResponse.failed(-1, "网络错误，请检查网络连接");

/** Answers a test's calls by their paths, which nobody else does, and gives the data of each call. */
export function fakeBackend(replies: Record<string, (data: unknown) => Reply>) {
  const calls: [path: string, data: unknown][] = [];
  vi.spyOn(AppNetwork, "post").mockImplementation(async (path, { data } = {}) => {
    calls.push([path, data]);
    return ((await replies[path]?.(data)) ?? unreachable) as ApiResponse<never>;
  });
  return calls;
}

/**
 * Lets calls wait until the test answers them, in whatever order: `await answer("matchAll", [match])` the oldest call
 * whose path ends so, with null as if there were no network.
 */
export function slowBackend() {
  const calls: { path: string; data: unknown; resolve: (reply: ApiResponse<never>) => void }[] = [];
  vi.spyOn(AppNetwork, "post").mockImplementation(
    (path, { data } = {}) => new Promise((resolve) => calls.push({ path, data, resolve })),
  );
  const answer = async (path: string, data: unknown) => {
    const index = calls.findIndex((call) => call.path.endsWith(`/${path}`));
    if (index < 0) throw new Error(`Nobody has called ${path}`);
    calls.splice(index, 1)[0]!.resolve((data === null ? unreachable : accept(data)) as ApiResponse<never>);
    await vi.advanceTimersByTimeAsync(0);
  };
  return { calls, answer };
}
