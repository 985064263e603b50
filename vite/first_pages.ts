import { resolve } from "node:path";
import type { Plugin, Rolldown } from "vite";

const app = "src/app/start_up.tsx";
const headStart = "src/app/head_start.ts";
const cipher = "src/core/net/payload_cipher.ts";
/** The app opens with one of these, each under the name of its file. */
const pages = {
  first_matches: "src/match/list/match_tab_page.tsx",
  first_home: "src/home/home_page.tsx",
};

/**
 * Chromium compiles functions one by one as they are called. Nearly all of these files' are called at once: told so, it
 * compiles them beside the page while they are still arriving. Without it the first list takes a seventh longer.
 */
const compileAll = "//# allFunctionsCalledOnLoad";

/**
 * Puts what the first screen needs into few files: in dozens of small ones it would weigh a fifth more. There is the page,
 * the app with all that both pages use, and React, which a browser then compiles beside the app. What stands in
 * `head_start.ts` runs while they are on their way.
 */
export function firstPages(): Plugin {
  let fileOf = new Map<string, string>();
  const fileNamed = (isWanted: (name: string) => boolean) => (id: string, graph: Graph) => {
    if (fileOf.size === 0) fileOf = assignFiles(graph);
    const name = fileOf.get(id) ?? "";
    return isWanted(name) ? name : null;
  };
  return {
    name: "first-pages",
    apply: "build",
    config: () => ({
      build: {
        rolldownOptions: {
          output: {
            codeSplitting: {
              groups: [
                { name: fileNamed((name) => name === "head_start"), priority: 5 },
                { name: fileNamed((name) => name === "cipher"), priority: 4 },
                { name: "react", test: /node_modules.(react|react-dom|scheduler)\b/, priority: 3 },
                { name: fileNamed((name) => name === "app"), priority: 2 },
                { name: fileNamed((name) => name in pages), priority: 1 },
              ],
            },
          },
        },
      },
    }),
    buildStart: () => {
      fileOf = new Map();
    },
    generateBundle: {
      order: "post", // the mark only counts on the first line
      handler(_, bundle) {
        for (const file of Object.values(bundle))
          if (file.type === "chunk" && (/^(app|react|head_start)$/.test(file.name) || file.name in pages))
            file.code = `${compileAll}\n${file.code}`;
      },
    },
    transformIndexHtml: (_, { bundle = {} }) =>
      Object.values(bundle)
        .filter((file) => file.type === "chunk" && file.moduleIds.includes(resolve(headStart)))
        .map(({ fileName }) => ({
          tag: "script",
          injectTo: "head",
          attrs: { type: "module", async: true, crossorigin: true, src: `/${fileName}` },
        })),
  };
}

type Graph = { getModuleInfo(id: string): Pick<Rolldown.ModuleInfo, "importedIds"> | null };

function assignFiles(graph: Graph): Map<string, string> {
  const fileOf = new Map<string, string>();
  for (const [name, file] of Object.entries(pages))
    for (const id of importsOf(file, graph)) fileOf.set(id, fileOf.has(id) ? "app" : name);
  for (const id of importsOf(app, graph)) fileOf.set(id, "app");
  for (const id of importsOf(headStart, graph)) fileOf.set(id, "head_start");
  // What a first start asks for ahead would otherwise wait until the whole app has run.
  for (const id of importsOf(cipher, graph)) fileOf.set(id, fileOf.has(id) ? "head_start" : "cipher");
  return fileOf;
}

/** The file, with everything that has to be there before it runs. */
function importsOf(file: string, graph: Graph): Set<string> {
  const ids = new Set([resolve(file)]);
  for (const id of ids) for (const imported of graph.getModuleInfo(id)?.importedIds ?? []) ids.add(imported);
  return ids;
}
