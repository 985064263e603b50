import type { Schema } from "../json/schema.ts";
import type { ApiResponse } from "./api_response.ts";

export interface PostOptions<T> {
  /** Reads the reply's data; without it the data comes as it is. */
  model?: Schema<T>;
  data?: unknown;
  /** Through the encrypted gateway, as most calls go. */
  encrypted?: boolean;
  /** Shows the server's tip when the call fails. */
  showToast?: boolean;
}

/** The one client through which every feature talks to the backend. It never throws. */
class NetworkClient {
  async post<T = unknown>(_path: string, _options: PostOptions<T> = {}): Promise<ApiResponse<T>> {
    return { code: -1, message: "请求失败", tip: "", success: false, data: null };
  }
}

export const AppNetwork = new NetworkClient();
