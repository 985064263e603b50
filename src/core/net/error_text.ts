import type { ApiResponse } from "./api_response.ts";

/** What an error says, for the user. */
export function errorTextOf(error: unknown, fallback: string): string {
  const text = error instanceof Error ? error.message : String(error ?? "");
  return text.replace("Exception: ", "").trim() || fallback;
}

export function envelopeMessageOr(response: ApiResponse<unknown>, fallback: string): string {
  return response.message.trim() || response.tip.trim() || fallback;
}
