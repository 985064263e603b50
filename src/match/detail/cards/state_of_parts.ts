import type { Loaded } from "../../../ui/page_states/loaded.ts";
import { LoadingState } from "../../../ui/page_states/loading_state.ts";

/** Of a tab whose cards load apart: it shows those that have come, and fails only when none did. */
export function stateOfParts(parts: readonly Loaded<unknown>[], hasContent: boolean): LoadingState {
  if (hasContent) return LoadingState.success;
  const states = parts.map(({ state }) => state);
  if (states.includes(LoadingState.loading)) return LoadingState.loading;
  return states.includes(LoadingState.failure) ? LoadingState.failure : LoadingState.empty;
}
