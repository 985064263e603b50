/*
 * Runs `WorkerOnDemand` against workers whose scripts come, fail or stay away in the order that a
 * row lists them, a second entry serving the second try.
 */
import { expect, test, vi } from "vitest";
import { MissingWorker } from "./ask_worker.ts";
import { WorkerOnDemand } from "./worker_on_demand.ts";

const startMs = { comes: 19_000, fails: 1_000, "is never answered": Infinity };
type Script = keyof typeof startMs;

/** Doubles numbers, which takes it a minute. */
class SlowWorker extends EventTarget {
  static scripts: Script[];
  private readonly start = new Promise<void>((resolve) => {
    const script = SlowWorker.scripts.shift()!;
    if (script === "is never answered") return;
    setTimeout(() => {
      this.dispatchEvent(new Event(script === "comes" ? "message" : "error"));
      if (script === "comes") resolve();
    }, startMs[script]);
  });
  /**
   * The job waits for the script, and its minute of work is longer than the 20 s that the script
   * may take: that limit must end once the script is there.
   */
  async postMessage(number: number, [port]: MessagePort[]) {
    await this.start;
    setTimeout(() => port!.postMessage({ result: 2 * number }), 60_000);
  }
  terminate() {}
}

test.each<[string, Script[], number | typeof MissingWorker]>([
  ["comes late", ["comes"], 4],
  ["gets lost once", ["fails", "comes"], 4],
  ["is asked for and never answered", ["is never answered", "comes"], 4],
  ["doesn't come", ["fails", "is never answered"], MissingWorker],
])("a worker's job ends when its script %s", async (_, scripts, end) => {
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
  vi.stubGlobal("Worker", SlowWorker);
  vi.stubGlobal("fetch", () => Promise.reject(new Error()));
  SlowWorker.scripts = scripts;
  const answer = new WorkerOnDemand("/worker.js").ask(2).catch((error) => error.constructor);
  // The longest row takes 20 s of silence, 19 s for the second script and 60 s of work: 99 s,
  // which leaves 2 s for the pause between the tries.
  await vi.advanceTimersByTimeAsync(101_000);
  expect(await answer).toBe(end);
});
