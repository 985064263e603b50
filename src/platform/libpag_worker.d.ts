/** What talks to the player in its own thread comes without types of its own. */
declare module "libpag/lib/libpag.worker.esm.js" {
  export { createPAGWorker, WorkerPAGFile, WorkerPAGView } from "libpag/types/worker/client";
}
