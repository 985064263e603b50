import { readdirSync, readFileSync } from "node:fs";
import { join, relative, resolve, sep } from "node:path";
import type { Plugin } from "vite";

const listModule = "\0virtual:asset_files";
const eventModule = "\0virtual:event_drawings";
const outlineModule = "\0virtual:outline_drawings";
const assetFolder = resolve("public/assets");

/**
 * These come with the app, as parts of its own document. Without some of them nobody finds the way back or sees what is
 * ticked, also when the network is gone. The others stand on the first screen: a browser makes a document of its own for
 * each drawing that it loads, which takes a phone as long as drawing a row of the list.
 */
const carried = [
  /^images\/common\/(arrow\/arrow_(left|up|down)|close_|home_search|account\/check_circle_)/,
  /^images\/(tabbar\/|login\/login_tips_|live\/live_close|match\/filter\/match_filter_plan_select)/,
  /^images\/match\/(common\/match_(home_setting|focus_normal|focus_selected\.|list_dh|list_video)|event\/match_event_in\.)/,
];

/** These come with the page of a match, which shows a dozen of them at once. */
const eventDrawings = [/^images\/match\/event\//];

/** This comes with 发现, whose channels take a while on a slow line. */
const outlineDrawings = [/^images\/common\/skeleton\/skeleton_plan/];

/**
 * Tells the app what it has to know of its pictures, as the module "virtual:asset_files", and makes the drawing in
 * index.html a part of it.
 */
export function assetFiles(): Plugin {
  return {
    name: "asset-files",
    resolveId: (id) => [listModule, eventModule, outlineModule].find((module) => `\0${id}` === module),
    load(id) {
      if (id === eventModule) return `export const eventDrawings = ${writeDrawings(eventDrawings)}`;
      if (id === outlineModule) return `export const outlineDrawings = ${writeDrawings(outlineDrawings)}`;
      return id === listModule ? writeList() : null;
    },
    transformIndexHtml: (html) =>
      html.replace(/<img (class="\w+") src="\/assets\/(.+?\.svg)".*?>/, (_, look, path) =>
        readDrawing(path).replace("<svg", `<svg ${look}`),
      ),
    hotUpdate({ file, type }) {
      const list = this.environment.moduleGraph.getModuleById(listModule);
      if (list && type !== "update" && file.startsWith(assetFolder)) return [list];
    },
  };
}

const writeList = () =>
  `export const photographs = ${JSON.stringify(listPhotographs(assetFolder))};
    export const carried = ${writeDrawings(carried)}`;

function writeDrawings(wanted: RegExp[]): string {
  const drawings = listFiles(assetFolder)
    .filter((path) => isDrawing(path) && wanted.some((names) => names.test(path)))
    .map((path) => [path, readDrawing(path)]);
  return JSON.stringify(Object.fromEntries(drawings));
}

const readDrawing = (path: string) => readFileSync(join(assetFolder, path), "utf8").trim();

/** What isn't a drawing. The app takes every other name for that of a drawing, so that it needs no list of them. */
export const listPhotographs = (folder: string): string[] =>
  listFiles(folder).filter((path) => !isDrawing(path));

const isDrawing = (path: string) => path.endsWith(".svg");

/** Paths below the folder. */
export const listFiles = (folder: string): string[] =>
  readdirSync(folder, { recursive: true, withFileTypes: true })
    .filter((entry) => entry.isFile())
    .map((entry) => relative(folder, join(entry.parentPath, entry.name)).replaceAll(sep, "/"));
