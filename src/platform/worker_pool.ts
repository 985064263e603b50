import { type Answer, askWorker } from "./ask_worker.ts";

const mostWorkers = 6;

interface Runner {
  worker: Worker;
  jobs: number;
}

/**
 * Runs one function in several workers, so that it uses more than one core and the page is free to draw meanwhile.
 * The module of the worker calls `answerJobs` with that function. Where there are no workers it runs here.
 */
export class WorkerPool<Job, Result> {
  /** How many jobs run at the same time; one core is left to the page. */
  readonly size = Math.max(1, Math.min(mostWorkers, (globalThis.navigator?.hardwareConcurrency ?? 1) - 1));
  private runners: Runner[] = [];

  constructor(
    private readonly createWorker: () => Worker,
    private readonly runHere: (job: Job) => Result,
  ) {}

  /** Starts a worker before there is a job, since that takes a moment. */
  prepare(): void {
    if (globalThis.Worker && this.runners.length === 0) this.start();
  }

  async run(job: Job): Promise<Result> {
    if (!globalThis.Worker) return this.runHere(job);
    const runner = this.freest();
    runner.jobs++;
    return askWorker<Result>(runner.worker, job).finally(() => runner.jobs--);
  }

  private freest(): Runner {
    const [freest] = this.runners.toSorted((one, other) => one.jobs - other.jobs);
    const mayWait = freest?.jobs === 0 || this.runners.length === this.size;
    return freest && mayWait ? freest : this.start();
  }

  private start(): Runner {
    const runner = { worker: this.createWorker(), jobs: 0 };
    this.runners.push(runner);
    // One that can't start, as when the phone has no network, is replaced for the next job.
    runner.worker.addEventListener("error", () => {
      this.runners = this.runners.filter((other) => other !== runner);
    });
    return runner;
  }
}

export function answerJobs<Job, Result>(run: (job: Job) => Result): void {
  self.onmessage = ({ data, ports }: MessageEvent<Job>) => {
    let answer: Answer<Result>;
    try {
      answer = { result: run(data) };
    } catch (error) {
      answer = { error: String(error) };
    }
    ports[0]?.postMessage(answer);
  };
}
