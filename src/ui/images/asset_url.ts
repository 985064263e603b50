import { carried, photographs } from "virtual:asset_files";

const nameOf = (path: string) => path.replace(/^assets\/|\.\w+$/g, "");
const replaced = new Map(photographs.map((path) => [nameOf(path), path]));

/** A photograph replaces the drawing of the same name. */
const fileOf = (name: string) => replaced.get(nameOf(name)) ?? `${nameOf(name)}.svg`;

/**
 * The address of one of the app's own pictures, named as in "assets/images/common/loading_a.gif".
 * Its file may be of another kind.
 */
export function assetUrl(name: string): string {
  const drawing = carriedDrawing(name);
  return drawing ? `data:image/svg+xml,${encodeURIComponent(drawing)}` : `/assets/${fileOf(name)}`;
}

/** The SVG element of a drawing that comes with the app. */
export const carriedDrawing = (name: string): string | undefined => carried[fileOf(name)];

/** For pages that bring drawings of their own: a browser takes long to make a document of each that it loads. */
export function carryDrawings(drawings: Record<string, string>): void {
  Object.assign(carried, drawings);
}
