let canvas: CanvasRenderingContext2D | null | undefined;

/** The width of a text on one line, in points. */
export function textWidth(text: string, fontSize: number): number {
  canvas ??= document.createElement("canvas").getContext("2d");
  if (!canvas) return text.length * fontSize;
  canvas.font = `${fontSize}px ${getComputedStyle(document.body).fontFamily}`;
  return canvas.measureText(text).width;
}

/** The size at which a text fits on one line, as far as one can still read it. */
export const fittingFontSize = (text: string, width: number, largest: number, smallest = 0): number =>
  Math.max(smallest, Math.min(largest, (largest * width) / Math.max(1, textWidth(text, largest))));
