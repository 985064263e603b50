import paths, { carried } from "virtual:asset_files";

const withoutKind = (path: string) => path.replace(/\.\w+$/, "");
const files = new Map(paths.map((path) => [`assets/${withoutKind(path)}`, path]));
const placeholder = "assets/images/common/placeholder/placeholder_icon";

const fileOf = (name: string) => (files.get(withoutKind(name)) ?? files.get(placeholder))!;

/**
 * The address of one of the app's own pictures, named as in "assets/images/common/loading_a.gif".
 * Its file may be of another kind. A name without a file gives the placeholder.
 */
export function assetUrl(name: string): string {
  const drawing = carriedDrawing(name);
  return drawing ? `data:image/svg+xml,${encodeURIComponent(drawing)}` : `/assets/${fileOf(name)}`;
}

/** The SVG element of a drawing that comes with the app. */
export const carriedDrawing = (name: string): string | undefined => carried[fileOf(name)];
