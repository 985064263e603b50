import { pauseBeforeNextTry } from "../kit/late_files.ts";
import { askWorker, MissingWorker } from "./ask_worker.ts";
import { startWorker } from "./start_worker.ts";

/** So long its script may be in coming; what it does then takes as long as it takes. */
const startMs = 20_000;

/** A worker that starts with its first job, and anew when it has failed. Its script first says that it is there. */
export class WorkerOnDemand {
  private worker: Worker | undefined;

  constructor(private readonly address: string) {}

  /** Nobody chooses a picture again because a script got lost once. */
  ask<Result>(job: unknown): Promise<Result> {
    return this.askOnce<Result>(job).catch(async (error) => {
      if (!(error instanceof MissingWorker)) throw error;
      await pauseBeforeNextTry();
      return this.askOnce(job);
    });
  }

  private askOnce<Result>(job: unknown): Promise<Result> {
    this.worker ??= this.start();
    return askWorker(this.worker, job);
  }

  private start() {
    const started = startWorker(this.address);
    const timer = setTimeout(() => started.dispatchEvent(new Event("error")), startMs);
    started.addEventListener("message", () => clearTimeout(timer), { once: true });
    started.addEventListener("error", () => {
      clearTimeout(timer);
      started.terminate();
      this.worker = undefined;
    });
    return started;
  }
}
