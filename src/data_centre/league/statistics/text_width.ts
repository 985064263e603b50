let canvas: CanvasRenderingContext2D | null | undefined;

/** The width of a text on one line, in points. */
function textWidth(text: string, fontSize: number): number {
  canvas ??= document.createElement("canvas").getContext("2d");
  if (!canvas) return text.length * fontSize;
  canvas.font = `${fontSize}px ${getComputedStyle(document.body).fontFamily}`;
  return canvas.measureText(text).width;
}

const largest = 13;
const smallest = 8;

/** The size at which a text fits into a cell, as far as one can still read it. */
export const fittingFontSize = (text: string, width: number): number =>
  Math.max(
    smallest,
    Math.min(largest, Math.floor((largest * width) / Math.max(1, textWidth(text, largest)))),
  );

export const namesTeams = (title: string): boolean => title.trim() === "球队";

/** As wide as its title, and a little more; names of teams need more room than numbers. */
export const columnWidth = (title: string): number =>
  Math.max(textWidth(title, largest), 50) + 2 + (namesTeams(title) ? 40 : 0);
