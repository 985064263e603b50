/** The number on the app's icon; 0 takes it away. Not every phone has one. */
export async function setAppBadge(count: number): Promise<void> {
  try {
    await (count > 0 ? navigator.setAppBadge?.(count) : navigator.clearAppBadge?.());
  } catch {
    // The app isn't installed, or the user doesn't want it.
  }
}
