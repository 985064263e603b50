import { vi } from "vitest";
import { Unasked } from "../../kit/unasked.ts";
import type { Schema } from "../json/schema.ts";
import { AppNetwork } from "../net/api_client.ts";
import { ApiResponse } from "../net/api_response.ts";
import { ReplyOrder } from "../reply_order.ts";

type Reply = ApiResponse<unknown> | Promise<ApiResponse<unknown>>;

export const accept = (data: unknown = null): ApiResponse<unknown> =>
  ApiResponse.fromEnvelope({ c: 200, d: data });
export const refuse = (tip: string) => ApiResponse.failed(400, tip, tip);
export const unreachable = ApiResponse.failed(-1, "网络错误，请检查网络连接");

/** Answers a test's calls by their paths, which nobody else does, and gives the data of each call. */
export function fakeBackend(replies: Record<string, (data: unknown) => Reply>) {
  const calls: [path: string, data: unknown][] = [];
  vi.spyOn(AppNetwork, "post").mockImplementation(async (path, { data, model } = {}) => {
    const question = ReplyOrder.next();
    calls.push([path, data]);
    return readWith(model, (await replies[path]?.(data)) ?? unreachable, question);
  });
  return calls;
}

/** What the app gets of a reply, which is written as the backend sends it. */
function readWith<T>(
  model: Schema<T> | undefined,
  reply: ApiResponse<unknown>,
  question: number,
): ApiResponse<T> {
  if (!reply.success || !model) return reply as ApiResponse<T>;
  return { ...reply, data: ReplyOrder.read(question, () => model.fromJson(reply.data)) };
}

/**
 * Lets calls wait until the test answers them, in whatever order: `await answer("matchAll", [match])` the oldest call
 * whose path ends so, with null as if there were no network.
 */
export function slowBackend() {
  const calls: {
    path: string;
    data: unknown;
    isSilent: boolean;
    answer: (reply: ApiResponse<unknown>) => void;
  }[] = [];
  vi.spyOn(AppNetwork, "post").mockImplementation(
    (path, { data, model, showToast = true } = {}) =>
      new Promise((resolve) => {
        const question = ReplyOrder.next();
        const isSilent = !showToast || Unasked.isRunning;
        calls.push({ path, data, isSilent, answer: (reply) => resolve(readWith(model, reply, question)) });
      }),
  );
  const answer = async (path: string, data: unknown) => {
    const find = () => calls.findIndex((call) => call.path.endsWith(`/${path}`));
    if (find() < 0) await vi.advanceTimersByTimeAsync(0); // whoever calls may be about to
    const index = find();
    if (index < 0) throw new Error(`Nobody has called ${path}`);
    calls.splice(index, 1)[0]!.answer(data === null ? unreachable : accept(data));
    await vi.advanceTimersByTimeAsync(0);
  };
  return { calls, answer };
}
