import { askWorker } from "./ask_worker.ts";
import { startWorker } from "./start_worker.ts";

/** A worker that starts with its first job, and anew when it has failed. */
export class WorkerOnDemand {
  private worker: Worker | undefined;

  constructor(private readonly address: string) {}

  ask<Result>(job: unknown): Promise<Result> {
    this.worker ??= this.start();
    return askWorker(this.worker, job);
  }

  private start() {
    const started = startWorker(this.address);
    started.addEventListener("error", () => {
      started.terminate();
      this.worker = undefined;
    });
    return started;
  }
}
