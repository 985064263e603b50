import { afterEach, expect, test, vi } from "vitest";
import { answerJobs, WorkerPool } from "./worker_pool.ts";

type Handler = (event: { data: unknown; ports: readonly MessagePort[] }) => void;

/** Runs `answerJobs` as a worker's module does, or fails like one that can't be loaded. */
class FakeWorker extends EventTarget {
  static canStart = true;
  static started = 0;
  readonly postMessage: (data: unknown, ports: MessagePort[]) => void;

  constructor() {
    super();
    FakeWorker.started++;
    const scope: { onmessage?: Handler } = {};
    vi.stubGlobal("self", scope);
    answerJobs(half);
    const { canStart } = FakeWorker;
    if (!canStart) setTimeout(() => this.dispatchEvent(new Event("error")));
    this.postMessage = (data, ports) => canStart && scope.onmessage?.({ data, ports });
  }
}

function half(number: number): number {
  if (number % 2 !== 0) throw new Error("odd");
  return number / 2;
}

afterEach(() => vi.unstubAllGlobals());

test("jobs run side by side, and a worker that can't start fails its job but not the next one", async () => {
  vi.stubGlobal("Worker", FakeWorker);
  vi.stubGlobal("navigator", { hardwareConcurrency: 4 });
  const pool = new WorkerPool(() => new FakeWorker() as unknown as Worker, half);

  FakeWorker.canStart = false;
  await expect(pool.run(2)).rejects.toThrow("could not be started");
  FakeWorker.canStart = true;
  FakeWorker.started = 0;
  expect(await pool.run(2)).toBe(1);
  expect(await pool.run(4)).toBe(2);
  expect(FakeWorker.started).toBe(1);
  await expect(pool.run(3)).rejects.toThrow("odd");
  expect(await Promise.all([2, 4, 6, 8, 10].map((job) => pool.run(job)))).toEqual([1, 2, 3, 4, 5]);
  expect(FakeWorker.started).toBe(3);
});
