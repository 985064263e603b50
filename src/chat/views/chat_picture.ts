import { tryDecodeJsonMap } from "../../core/json/json_text.ts";

interface Size {
  width: number;
  height: number;
}

/** The picture of a message: an address, or JSON with its size. */
export function pictureOf(content: string): { src: string; size: Size | null } {
  const json = tryDecodeJsonMap(content);
  if (!json) return { src: content, size: null };
  const { src, width, height } = json;
  const hasSize = typeof width === "number" && typeof height === "number" && width > 0 && height > 0;
  return { src: typeof src === "string" ? src : "", size: hasSize ? { width, height } : null };
}

const longestSide = 104;

/** While its size isn't known, and when it is missing. */
export const unknownSize: Size = { width: longestSide, height: 80 };

export const shownSizeOf = ({ width, height }: Size): Size =>
  width > height
    ? { width: longestSide, height: (longestSide * height) / width }
    : { width: (longestSide * width) / height, height: longestSide };
