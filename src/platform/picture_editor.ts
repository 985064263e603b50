import workerUrl from "./picture_worker.ts?worker&url";
import { WorkerOnDemand } from "./worker_on_demand.ts";

export interface PictureEdit {
  type: "image/jpeg" | "image/png";
  /** From 0 to 100, of a JPEG. */
  quality?: number;
  /** In pixels. The picture keeps its proportions and never grows. */
  maxWidth?: number;
  maxHeight?: number;
  /** Written all over the picture, so that it can still be seen well. */
  watermark?: string;
}

export interface PictureSize {
  width: number;
  height: number;
}

/** Sent to the worker; without an edit it only measures. */
export interface PictureJob {
  picture: Blob | ImageBitmap;
  edit?: PictureEdit;
}

const worker = new WorkerOnDemand(workerUrl);

/** Works on pictures beside the page, which goes on drawing. A picture that can't be read makes it fail. */
export const PictureEditor = {
  /** The picture turned upright, in pixels. */
  measure: async (picture: Blob): Promise<PictureSize> => worker.ask({ picture: await readable(picture) }),

  edit: async (picture: Blob, edit: PictureEdit): Promise<Blob> =>
    worker.ask({ picture: await readable(picture), edit }),
};

/** Only a page can read drawings. */
async function readable(picture: Blob): Promise<Blob | ImageBitmap> {
  if (!picture.type.includes("svg")) return picture;
  const image = new Image();
  image.src = URL.createObjectURL(picture);
  try {
    await image.decode();
    const { naturalWidth, naturalHeight } = image;
    // `createImageBitmap` makes nothing of a drawing that doesn't say how large it is.
    const canvas = new OffscreenCanvas(naturalWidth, naturalHeight);
    canvas.getContext("2d")!.drawImage(image, 0, 0, naturalWidth, naturalHeight);
    return canvas.transferToImageBitmap();
  } finally {
    URL.revokeObjectURL(image.src);
  }
}
