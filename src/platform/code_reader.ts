import { WorkerOnDemand } from "./ask_worker.ts";

/** A browser that reads codes by itself knows more kinds of them. */
interface Detector {
  detect(picture: ImageBitmap): Promise<{ rawValue: string }[]>;
}

const worker = new WorkerOnDemand(
  () => new Worker(new URL("./code_worker.ts", import.meta.url), { type: "module" }),
);

let detector: Detector | undefined;

/** The texts of the codes in a picture, or in what a camera sees at the moment. Fails when it can't be read. */
export async function readCodes(source: Blob | HTMLVideoElement): Promise<string[]> {
  const picture = await createImageBitmap(source);
  try {
    if (!("BarcodeDetector" in globalThis)) return await worker.ask(picture);
    detector ??= new (globalThis as unknown as { BarcodeDetector: new () => Detector }).BarcodeDetector();
    return (await detector.detect(picture)).map(({ rawValue }) => rawValue);
  } finally {
    picture.close();
  }
}
