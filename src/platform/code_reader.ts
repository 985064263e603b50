import workerUrl from "./code_worker.ts?worker&url";
import { WorkerOnDemand } from "./worker_on_demand.ts";

/** A browser that reads codes by itself knows more kinds of them. */
interface Detector {
  detect(picture: ImageBitmap): Promise<{ rawValue: string }[]>;
}

const worker = new WorkerOnDemand(workerUrl);

/** The texts of the codes in a picture, or in what a camera sees at the moment. Fails when it can't be read. */
export async function readCodes(source: Blob | HTMLVideoElement): Promise<string[]> {
  const picture = await createImageBitmap(source);
  try {
    return (await detectCodes(picture)) ?? (await worker.ask(picture));
  } finally {
    picture.close();
  }
}

const { BarcodeDetector } = globalThis as { BarcodeDetector?: new () => Detector };
let detector = BarcodeDetector && new BarcodeDetector();

/** Null where the browser can't. It may believe that it can: on phones without Google's services every try fails. */
async function detectCodes(picture: ImageBitmap): Promise<string[] | null> {
  try {
    return detector ? (await detector.detect(picture)).map(({ rawValue }) => rawValue) : null;
  } catch {
    detector = undefined;
    return null;
  }
}
