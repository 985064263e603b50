import { readdirSync, readFileSync } from "node:fs";
import { join, relative, resolve, sep } from "node:path";
import type { Plugin } from "vite";

const listModule = "\0virtual:asset_files";
const assetFolder = resolve("public/assets");

/**
 * These come with the app, as parts of its own document. Without some of them nobody finds the way back or sees what is
 * ticked, also when the network is gone. The others stand on the first screen: a browser makes a document of its own for
 * each drawing that it loads, which takes a phone longer than a row of the list.
 */
const carried = [
  /^images\/common\/(arrow\/arrow_left|close_|account\/check_circle_)/,
  /^images\/(tabbar\/|login\/login_tips_|match\/common\/match_home_setting|match\/filter\/match_filter_plan_select)/,
];

/** Gives the app the list of its pictures as the module "virtual:asset_files". */
export function assetFiles(): Plugin {
  return {
    name: "asset-files",
    resolveId: (id) => (`\0${id}` === listModule ? listModule : null),
    load: (id) => (id === listModule ? writeModule(listFiles(assetFolder)) : null),
    hotUpdate({ file, type }) {
      const list = this.environment.moduleGraph.getModuleById(listModule);
      if (list && type !== "update" && file.startsWith(assetFolder)) return [list];
    },
  };
}

function writeModule(paths: string[]): string {
  const drawings = paths
    .filter((path) => path.endsWith(".svg") && carried.some((names) => names.test(path)))
    .map((path) => [path, readFileSync(join(assetFolder, path), "utf8").trim()]);
  return `export default ${JSON.stringify(paths)}; export const carried = ${JSON.stringify(Object.fromEntries(drawings))}`;
}

/** Paths below the folder. Drawings come first: a photograph of the same name replaces them. */
export function listFiles(folder: string) {
  const isDrawing = (path: string) => path.endsWith(".svg");
  return readdirSync(folder, { recursive: true, withFileTypes: true })
    .filter((entry) => entry.isFile())
    .map((entry) => relative(folder, join(entry.parentPath, entry.name)).replaceAll(sep, "/"))
    .sort((a, b) => Number(isDrawing(b)) - Number(isDrawing(a)) || (a < b ? -1 : 1));
}
