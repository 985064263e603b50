const mostWorkers = 4;

type Answer<Result> = { result: Result } | { error: string };

/**
 * Runs one function in several workers, so that it uses more than one core and the page is free to draw meanwhile.
 * The module of the worker calls `answerJobs` with that function. Where there are no workers it runs here.
 */
export class WorkerPool<Job, Result> {
  /** How many jobs run at the same time. */
  readonly size = Math.min(mostWorkers, globalThis.navigator?.hardwareConcurrency ?? 1);
  private readonly workers = new Map<number, Worker>();
  private jobs = 0;

  constructor(
    private readonly createWorker: () => Worker,
    private readonly runHere: (job: Job) => Result,
  ) {}

  async run(job: Job): Promise<Result> {
    if (!globalThis.Worker) return this.runHere(job);
    const answer = await this.ask(this.worker(this.jobs++ % this.size), job);
    if ("error" in answer) throw new Error(answer.error);
    return answer.result;
  }

  private worker(index: number): Worker {
    const running = this.workers.get(index);
    if (running) return running;
    const worker = this.createWorker();
    this.workers.set(index, worker);
    // One that can't start, as when the phone has no network, is replaced for the next job.
    worker.addEventListener("error", () => this.workers.delete(index));
    return worker;
  }

  private ask(worker: Worker, job: Job): Promise<Answer<Result>> {
    const { port1: port, port2: portOfWorker } = new MessageChannel();
    return new Promise<Answer<Result>>((resolve, reject) => {
      const fail = () => reject(new Error("The worker could not be started"));
      worker.addEventListener("error", fail);
      port.onmessage = ({ data }) => {
        worker.removeEventListener("error", fail);
        port.close();
        resolve(data);
      };
      worker.postMessage(job, [portOfWorker]);
    });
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
