import { fetchFile } from "../kit/late_files.ts";

/** The browser may have kept something else in the place of its script, such as a café's login page: then the next one works. */
export function startWorker(address: string): Worker {
  const worker = new Worker(address, { type: "module" });
  worker.addEventListener("error", () => void fetchFile(address, "reload").catch(() => {}));
  return worker;
}
