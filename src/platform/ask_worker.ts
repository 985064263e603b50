export type Answer<Result> = { result: Result } | { error: string };

/** Sends a worker a message and the port on which it gives its `Answer`. */
export function askWorker<Result>(worker: Worker, message: unknown): Promise<Result> {
  const { port1: port, port2: portOfWorker } = new MessageChannel();
  return new Promise((resolve, reject) => {
    const fail = () => reject(new Error("The worker could not be started"));
    worker.addEventListener("error", fail);
    port.onmessage = ({ data: answer }: MessageEvent<Answer<Result>>) => {
      worker.removeEventListener("error", fail);
      port.close();
      if ("error" in answer) reject(new Error(answer.error));
      else resolve(answer.result);
    };
    worker.postMessage(message, [portOfWorker]);
  });
}

/** A worker that starts with its first message, and anew when it has failed. */
export class WorkerOnDemand {
  private worker: Worker | undefined;

  constructor(private readonly createWorker: () => Worker) {}

  ask<Result>(message: unknown): Promise<Result> {
    this.worker ??= this.start();
    return askWorker(this.worker, message);
  }

  private start() {
    const started = this.createWorker();
    started.addEventListener("error", () => {
      started.terminate();
      this.worker = undefined;
    });
    return started;
  }
}
