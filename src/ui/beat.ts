/**
 * What is on air blinks with this beat: `:root[data-beat]` in its styles. Endless animations would be worked out anew for
 * each frame in which something else moves.
 */
export function startBeat(): void {
  setInterval(() => document.documentElement.toggleAttribute("data-beat"), 1_000);
}
