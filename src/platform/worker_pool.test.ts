/*
 * Checks where a pool's jobs are done and in which order, without real workers. `FakeWorker` runs
 * the worker's side within the page, while the function given to the pool is the page's own way to
 * do the same job; they write "there" and "here" to `done`. `FakeWorker.script` is read when a
 * worker is made, so a test sets it before the job that is to start one.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { answerJobs } from "./ask_worker.ts";
import { WorkerPool } from "./worker_pool.ts";

type Handler = (event: { data: unknown; ports: readonly MessagePort[] }) => void;

/** Runs `answerJobs` as a worker's module does, after a while, never, or fails like one that can't be loaded. */
class FakeWorker extends EventTarget {
  static script: "works" | "fails" | "is slow" = "works";
  static all: FakeWorker[] = [];
  private scope: { onmessage?: Handler; postMessage(): void } = {
    postMessage: () => setTimeout(() => this.dispatchEvent(new Event("message"))),
  };

  constructor() {
    super();
    FakeWorker.all.push(this);
    if (FakeWorker.script === "works") this.load();
    if (FakeWorker.script === "fails") setTimeout(() => this.dispatchEvent(new Event("error")));
  }
  load() {
    // Has to come before `answerJobs`, which leaves its handler on `self`: so each worker gets its
    // own.
    vi.stubGlobal("self", this.scope);
    answerJobs(half);
  }
  postMessage(data: unknown, ports: MessagePort[]) {
    done.push(`there ${data}`);
    // Until `load` has run there is no handler, and the job gets no answer.
    this.scope.onmessage?.({ data, ports });
  }
  terminate() {}
}

let done: string[];

function half(number: number): number {
  if (number % 2 !== 0) throw new Error("odd");
  return number / 2;
}

function newPool() {
  return new WorkerPool("/assets/worker.js", (number: number) => {
    done.push(`here ${number}`);
    return half(number);
  });
}

beforeEach(() => {
  vi.stubGlobal("Worker", FakeWorker);
  vi.stubGlobal("navigator", { hardwareConcurrency: 4 });
  FakeWorker.script = "works";
  FakeWorker.all = [];
  done = [];
});

test("jobs run side by side in as many workers as they need, short ones first", async () => {
  const pool = newPool();
  expect(await pool.run(2)).toBe(1);
  expect(await pool.run(4)).toBe(2);
  expect(FakeWorker.all).toHaveLength(1);
  await expect(pool.run(3)).rejects.toThrow("odd");
  done = [];
  const long = [2, 4, 6, 8, 10].map((job) => pool.run(job));
  const short = [20, 40].map((job) => pool.run(job, { isShort: true }));
  expect(await Promise.all([...long, ...short])).toEqual([1, 2, 3, 4, 5, 10, 20]);
  expect(FakeWorker.all).toHaveLength(3);
  // Job 2 starts at once; 20 and 40, though given last, still go before 4, 6, 8 and 10.
  expect(done.slice(0, 3)).toEqual(["there 2", "there 20", "there 40"]);
});

test("a worker whose script doesn't come holds up no job for long, and works once it has come", async () => {
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
  FakeWorker.script = "is slow";
  const pool = newPool();
  const first = pool.run(2);
  await vi.advanceTimersByTimeAsync(3_000);
  expect(await first).toBe(1);
  expect(await pool.run(4)).toBe(2);
  // The first worker's script comes only now, after the page has done two jobs in its stead.
  FakeWorker.all[0]!.load();
  await vi.advanceTimersByTimeAsync(0);
  expect(await pool.run(6)).toBe(3);
  expect(done).toEqual(["here 2", "here 4", "there 6"]);
});

test("where workers can't start, the page does their jobs, and the next job tries again", async () => {
  FakeWorker.script = "fails";
  const pool = newPool();
  expect(await pool.run(2)).toBe(1);
  FakeWorker.script = "works";
  await pool.run(4);
  // A job done by the page succeeds as well, so jobs are repeated until `done` shows that a worker
  // took one.
  await vi.waitFor(async () => {
    await pool.run(6);
    expect(done.at(-1)).toBe("there 6");
  });
});

test("a worker that gives no answer fails its job and is replaced", async () => {
  const pool = newPool();
  await pool.run(2);
  vi.useFakeTimers({ toFake: ["setTimeout", "clearTimeout"] });
  vi.spyOn(FakeWorker.all[0]!, "postMessage").mockReturnValue();
  // The expectation is attached before the clock moves, so that the rejection finds somebody
  // listening.
  const lost = expect(pool.run(4)).rejects.toThrow();
  await vi.advanceTimersByTimeAsync(20_000);
  await lost;
  expect(await pool.run(6)).toBe(3);
});
