/** What the page of a tab does when its tab is tapped twice, such as going back to the top. */
const actions = new Map<string, () => unknown>();

export function dispatchMainTabRepeatTap(path: string): void {
  actions.get(path)?.();
}
