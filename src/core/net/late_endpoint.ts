import { Unasked } from "../../kit/unasked.ts";
import { ApiResponse, unreadableCode } from "./api_response.ts";

type Endpoint<Args extends unknown[], T> = (...args: Args) => Promise<ApiResponse<T>>;

/** An endpoint whose records come with its first call, because the first screen can do without them. */
export const lateEndpoint =
  <Args extends unknown[], T>(load: () => Promise<Endpoint<Args, T>>): Endpoint<Args, T> =>
  async (...args) => {
    const ask = Unasked.keep((endpoint: Endpoint<Args, T>) => endpoint(...args));
    const endpoint = await load().catch(() => null);
    return endpoint ? ask(endpoint) : ApiResponse.failed(unreadableCode, "请求失败");
  };
