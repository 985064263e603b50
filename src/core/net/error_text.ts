import { showToastMessage } from "../../kit/toast.ts";
import { Session } from "../session.ts";
import { type ApiResponse, expiredLoginCode, unreadableCode } from "./api_response.ts";

/** What an error says, for the user. */
export function errorTextOf(error: unknown, fallback: string): string {
  const text = error instanceof Error ? error.message : String(error ?? "");
  return text.replace("Exception: ", "").trim() || fallback;
}

export function envelopeMessageOr(response: ApiResponse<unknown>, fallback: string): string {
  return response.message.trim() || response.tip.trim() || fallback;
}

/**
 * Tells the user that something which he asked for failed: why, or `text`. The client has done so already when the call
 * failed with a tip of the server. An expired login is renewed at once, so that he can ask again.
 */
export function showFailure(
  response: ApiResponse<unknown>,
  text = envelopeMessageOr(response, "请求失败"),
): void {
  if (response.success || response.tip === "" || response.code === unreadableCode) showToastMessage(text);
  if (response.code === expiredLoginCode) Session.renewIfExpired();
}
