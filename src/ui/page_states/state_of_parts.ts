import { LoadingState } from "./loading_state.ts";

/** Of a page that shows what has come of its parts: it is empty only after an answer, and fails only when none came. */
export function stateOfParts(parts: readonly { state: LoadingState }[], hasContent: boolean): LoadingState {
  if (hasContent) return LoadingState.success;
  const states = parts.map(({ state }) => state);
  if (states.includes(LoadingState.loading)) return LoadingState.loading;
  return states.includes(LoadingState.failure) ? LoadingState.failure : LoadingState.empty;
}
