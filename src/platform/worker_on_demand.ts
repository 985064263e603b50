import { mendFiles } from "../kit/late_files.ts";
import { askWorker } from "./ask_worker.ts";

/** A worker that starts with its first job, and anew when it has failed. */
export class WorkerOnDemand {
  private worker: Worker | undefined;

  constructor(private readonly createWorker: () => Worker) {}

  ask<Result>(job: unknown): Promise<Result> {
    this.worker ??= this.start();
    return askWorker(this.worker, job);
  }

  private start() {
    const started = this.createWorker();
    started.addEventListener("error", () => {
      started.terminate();
      this.worker = undefined;
      void mendFiles(); // the next one may need it
    });
    return started;
  }
}
