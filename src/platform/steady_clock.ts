/** The phone's time at the start of the app, by the latest of all that its clock has said. */
let start = 0;

/**
 * In milliseconds, for what only has to last, such as a minute's wait: this clock goes on when somebody puts the phone's clock
 * back, and while the phone sleeps, when the browser's own stands still in some.
 */
export function steadyNow(): number {
  const sinceStart = performance.now();
  start = Math.max(start, Date.now() - sinceStart);
  return start + sinceStart;
}
