import paths, { carried } from "virtual:asset_files";

const withoutKind = (path: string) => path.replace(/\.\w+$/, "");
const files = new Map(
  paths.map((path) => [`assets/${withoutKind(path)}`, carried[path] ?? `/assets/${path}`]),
);
const placeholder = "assets/images/common/placeholder/placeholder_icon";

/**
 * The address of one of the app's own pictures, named as in "assets/images/common/loading_a.gif".
 * Its file may be of another kind. A name without a file gives the placeholder.
 */
export const assetUrl = (name: string) => (files.get(withoutKind(name)) ?? files.get(placeholder))!;
