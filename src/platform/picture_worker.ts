/*
 * Measures a picture or makes a new one from it, away from the page. Each job is decoded into a
 * bitmap first; without an edit its size is the answer, otherwise it is scaled, painted, marked
 * and encoded.
 */
import { answerJobs } from "./ask_worker.ts";
import type { PictureEdit, PictureJob, PictureSize } from "./picture_editor.ts";
import { watermarkLook, watermarkPlaces } from "./watermark_places.ts";

/** The worker behind `PictureEditor`. */
answerJobs(run);

async function run({ picture, edit }: PictureJob): Promise<PictureSize | Blob> {
  const bitmap = await createImageBitmap(picture); // also turns a photograph upright
  const { width, height } = bitmap;
  try {
    // The `await` keeps the bitmap open until the encoding has ended or failed.
    return edit ? await draw(bitmap, edit) : { width, height };
  } finally {
    bitmap.close();
  }
}

function draw(bitmap: ImageBitmap, edit: PictureEdit): Promise<Blob> {
  const { type, quality = 100, maxWidth = bitmap.width, maxHeight = bitmap.height, watermark } = edit;
  // The tighter limit wins, and 1 keeps small pictures as they are: 4000 × 3000 within 1000 × 1000
  // gives 0.25, so 1000 × 750.
  const scale = Math.min(1, maxWidth / bitmap.width, maxHeight / bitmap.height);
  // A very thin picture could round to 0, and an empty canvas can't be encoded.
  const width = Math.max(1, Math.round(bitmap.width * scale));
  const height = Math.max(1, Math.round(bitmap.height * scale));
  const canvas = new OffscreenCanvas(width, height);
  const context = canvas.getContext("2d")!;
  if (type === "image/jpeg") {
    context.fillStyle = "#ffffff"; // a JPEG shows black where nothing is
    context.fillRect(0, 0, width, height);
  }
  context.imageSmoothingQuality = "high";
  context.drawImage(bitmap, 0, 0, width, height);
  if (watermark) write(context, watermark);
  return canvas.convertToBlob({ type, quality: quality / 100 });
}

function write(context: OffscreenCanvasRenderingContext2D, text: string): void {
  const { fontSize, colour, angle } = watermarkLook(context.canvas.width);
  context.font = `${fontSize}px sans-serif`;
  context.fillStyle = colour;
  context.textAlign = "center";
  context.textBaseline = "middle";
  // The font has to be set before this, as the measured width depends on it.
  const textSize = { width: context.measureText(text).width, height: fontSize * 1.2 };
  for (const { x, y } of watermarkPlaces(context.canvas, textSize)) {
    // Without this the shifts and turns of one place would add to those of the next.
    context.save();
    context.translate(x, y);
    context.rotate(angle);
    context.fillText(text, 0, 0);
    context.restore();
  }
}
