import { askWorker } from "./ask_worker.ts";
import { startWorker } from "./start_worker.ts";

const mostWorkers = 6;
/** Jobs wait so long for the first worker; then the page does them itself. */
const startMs = 3_000;
/** No job takes so long unless its worker is gone. */
const longestJobMs = 20_000;

interface Task<Job, Result> {
  job: Job;
  isShort: boolean;
  resolve(result: Promise<Result>): void;
}

/**
 * Runs one function in several workers, so that it uses more than one core and the page is free to draw meanwhile.
 * The module of the worker calls `answerJobs` with that function. Where no worker starts, it runs here.
 */
export class WorkerPool<Job, Result> {
  /** How many jobs run at the same time; one core is left to the page. */
  readonly size = Math.max(1, Math.min(mostWorkers, (globalThis.navigator?.hardwareConcurrency ?? 1) - 1));
  private readonly starting = new Set<Worker>();
  /** Only those that have reported in get jobs: a script may be long in coming. */
  private readonly started = new Set<Worker>();
  private free: Worker[] = [];
  private waiting: Task<Job, Result>[] = [];
  /** No worker has started in time. */
  private isAlone = false;

  constructor(
    private readonly address: string,
    private readonly runHere: (job: Job) => Result,
  ) {}

  /** Starts a worker before there is a job, since that takes a moment. */
  prepare(): void {
    if (globalThis.Worker && this.starting.size + this.started.size === 0) this.start();
  }

  /** Short jobs go before the others that wait. */
  async run(job: Job, { isShort = false } = {}): Promise<Result> {
    if (!globalThis.Worker) return this.runHere(job);
    return new Promise((resolve) => {
      const long = isShort ? this.waiting.findIndex((task) => !task.isShort) : -1;
      this.waiting.splice(long < 0 ? this.waiting.length : long, 0, { job, isShort, resolve });
      const isFull = this.starting.size + this.started.size === this.size;
      if (!isFull && this.waiting.length > this.free.length + this.starting.size) this.start();
      this.handOut();
    });
  }

  private start(): void {
    const worker = startWorker(this.address);
    this.starting.add(worker);
    const timer = setTimeout(() => this.doWithout(), startMs);
    const onStart = () => {
      clearTimeout(timer);
      this.starting.delete(worker);
      this.started.add(worker);
      this.isAlone = false;
      this.release(worker);
    };
    worker.addEventListener("message", onStart, { once: true });
    // One that can't start, as when the phone has no network, is replaced for the next job.
    worker.addEventListener("error", () => {
      clearTimeout(timer);
      worker.terminate();
      this.starting.delete(worker);
      this.started.delete(worker);
      this.free = this.free.filter((other) => other !== worker);
      this.doWithout();
    });
  }

  private doWithout(): void {
    this.isAlone = this.started.size === 0;
    this.handOut();
  }

  private release(worker: Worker): void {
    if (this.started.has(worker)) this.free.push(worker);
    this.handOut();
  }

  private handOut(): void {
    while (this.waiting.length > 0 && (this.free.length > 0 || this.isAlone)) {
      const { job, resolve } = this.waiting.shift()!;
      const worker = this.free.pop();
      resolve(worker ? this.runThere(worker, job) : Promise.resolve(job).then(this.runHere));
    }
  }

  private runThere(worker: Worker, job: Job): Promise<Result> {
    const timer = setTimeout(() => worker.dispatchEvent(new Event("error")), longestJobMs);
    return askWorker<Result>(worker, job).finally(() => {
      clearTimeout(timer);
      this.release(worker);
    });
  }
}
