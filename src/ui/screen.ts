/** Whether the app is wider than high. On a desktop that is its frame, not the window. */
export function isLandscapeOrientation(): boolean {
  const frame = document.querySelector(".app_frame");
  return frame !== null && frame.clientWidth > frame.clientHeight;
}
