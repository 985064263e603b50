type Answer<Result> = { result: Result } | { error: string };

/** Its file didn't come. */
export class MissingWorker extends Error {
  override name = "MissingWorker";
}

/** Gives a worker a job, and what it makes of it. The module of the worker calls `answerJobs`. */
export function askWorker<Result>(worker: Worker, job: unknown): Promise<Result> {
  const { port1: port, port2: portOfWorker } = new MessageChannel();
  return new Promise((resolve, reject) => {
    const fail = () => reject(new MissingWorker("The worker could not be started"));
    worker.addEventListener("error", fail);
    port.onmessage = ({ data: answer }: MessageEvent<Answer<Result>>) => {
      worker.removeEventListener("error", fail);
      port.close();
      if ("error" in answer) reject(new Error(answer.error));
      else resolve(answer.result);
    };
    worker.postMessage(job, [portOfWorker]);
  });
}

/** In a worker: does its jobs with `run`. */
export function answerJobs<Job, Result>(run: (job: Job) => Result | Promise<Result>): void {
  self.onmessage = async ({ data, ports }: MessageEvent<Job>) => {
    let answer: Answer<Result>;
    try {
      answer = { result: await run(data) };
    } catch (error) {
      answer = { error: String(error) };
    }
    ports[0]?.postMessage(answer);
  };
  self.postMessage("started");
}
