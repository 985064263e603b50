import { pause } from "../kit/pause.ts";

/** An order may reach the books after its reply was given up, and money comes to light 1, 3 or 8 seconds after a payment. */
const patienceMs = [1_000, 2_000, 5_000];

/** Looks what has become of it, and again as long as that is worth the wait. */
export async function lookPatiently<T>(look: () => Promise<T>, isWorthIt: (found: T) => boolean): Promise<T> {
  let found = await look();
  for (const ms of patienceMs) {
    if (!isWorthIt(found)) break;
    await pause(ms);
    found = await look();
  }
  return found;
}
