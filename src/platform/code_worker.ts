import { decodeQR } from "qr/decode.js";
import { answerJobs } from "./ask_worker.ts";

/** The worker behind `readCodes`. */
answerJobs(readCode);

/** In pixels. A large photograph holds more noise than code; a small code needs more than a small copy. */
const sides = [1_200, 600, 2_400];

function readCode(picture: ImageBitmap): string[] {
  for (const side of sides) {
    try {
      return [decodeQR(pixelsOf(picture, side))];
    } catch {
      // Perhaps at another size.
    }
  }
  return [];
}

function pixelsOf(picture: ImageBitmap, longestSide: number): ImageData {
  const scale = Math.min(1, longestSide / Math.max(picture.width, picture.height));
  const [width, height] = [Math.round(picture.width * scale), Math.round(picture.height * scale)];
  const context = new OffscreenCanvas(width, height).getContext("2d")!;
  context.drawImage(picture, 0, 0, width, height);
  return context.getImageData(0, 0, width, height);
}
