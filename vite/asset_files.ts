import { readdirSync } from "node:fs";
import { join, relative, resolve, sep } from "node:path";
import type { Plugin } from "vite";

const listModule = "\0virtual:asset_files";
const assetFolder = resolve("public/assets");

/** Gives the app the list of its pictures as the module "virtual:asset_files". */
export function assetFiles(): Plugin {
  return {
    name: "asset-files",
    resolveId: (id) => (`\0${id}` === listModule ? listModule : null),
    load: (id) => (id === listModule ? `export default ${JSON.stringify(listFiles(assetFolder))}` : null),
    hotUpdate({ file, type }) {
      const list = this.environment.moduleGraph.getModuleById(listModule);
      if (list && type !== "update" && file.startsWith(assetFolder)) return [list];
    },
  };
}

/** Paths below the folder. Drawings come first: a photograph of the same name replaces them. */
export function listFiles(folder: string) {
  const isDrawing = (path: string) => path.endsWith(".svg");
  return readdirSync(folder, { recursive: true, withFileTypes: true })
    .filter((entry) => entry.isFile())
    .map((entry) => relative(folder, join(entry.parentPath, entry.name)).replaceAll(sep, "/"))
    .sort((a, b) => Number(isDrawing(b)) - Number(isDrawing(a)) || (a < b ? -1 : 1));
}
