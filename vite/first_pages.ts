import { resolve } from "node:path";
import type { HtmlTagDescriptor, Plugin, Rolldown } from "vite";

const app = "src/app/start_up.tsx";
/** The app opens with one of these, each under the name of its file. */
const pages = {
  first_matches: "src/match/list/match_tab_page.tsx",
  first_home: "src/home/home_page.tsx",
};

/**
 * Chromium compiles functions one by one as they are called. Nearly all of these files' are called at once: told so, it
 * compiles them beside the page while they are still arriving.
 */
const compileAll = "//# allFunctionsCalledOnLoad";

/**
 * Puts what the first screen needs into two files, the page and the app with all that both pages use: in dozens of small
 * ones it would weigh a fifth more. main.tsx sends for them, and index.html asks for the app at once.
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
        modulePreload: {
          // What the app loads later needs a hundred files, whose names alone would weigh 2 KB.
          resolveDependencies: (_, files, { hostId }) =>
            hostId.startsWith("assets/app-") ? files.filter((file) => file.endsWith(".css")) : files,
        },
        rolldownOptions: {
          output: {
            codeSplitting: {
              groups: [
                { name: "loader", test: /vite.preload-helper|app.first_page/, priority: 3 }, // main.tsx can't do without it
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
          if (file.type === "chunk" && (file.name === "app" || file.name in pages))
            file.code = `${compileAll}\n${file.code}`;
      },
    },
    transformIndexHtml: (_, { bundle = {} }) => {
      const chunks = Object.values(bundle).filter((file) => file.type === "chunk");
      const chunk = chunks.find(({ moduleIds }) => moduleIds.includes(resolve(app)));
      if (!chunk) return []; // a page of the tests
      const { fileName, imports, viteMetadata } = chunk;
      return [
        ...[...viteMetadata!.importedCss].map((path) => linkTo(path, "stylesheet")),
        ...[fileName, ...imports].map((path) => linkTo(path, "modulepreload")),
      ];
    },
  };
}

const linkTo = (path: string, rel: string): HtmlTagDescriptor => ({
  tag: "link",
  injectTo: "head",
  attrs: { rel, crossorigin: true, href: `/${path}` },
});

type Graph = { getModuleInfo(id: string): Pick<Rolldown.ModuleInfo, "importedIds"> | null };

function assignFiles(graph: Graph): Map<string, string> {
  const fileOf = new Map<string, string>();
  for (const [name, file] of Object.entries(pages))
    for (const id of importsOf(file, graph)) fileOf.set(id, fileOf.has(id) ? "app" : name);
  for (const id of importsOf(app, graph)) fileOf.set(id, "app");
  return fileOf;
}

/** The file, with everything that has to be there before it runs. */
function importsOf(file: string, graph: Graph): Set<string> {
  const ids = new Set([resolve(file)]);
  for (const id of ids) for (const imported of graph.getModuleInfo(id)?.importedIds ?? []) ids.add(imported);
  return ids;
}
