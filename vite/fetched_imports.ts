import type { Plugin } from "vite";
import { staticImports } from "../src/kit/static_imports.ts";

const helper = "/src/kit/fetched_import.ts";

const builtFile = /-[\w-]{8}\.(js|css)$/;

/** Has the built app get over lost scripts: puts `importFetched` around each `import()`, and tells it what to fetch. */
export function fetchedImports(): Plugin {
  return {
    name: "fetched-imports",
    apply: (_, { command, isPreview }) => command === "build" || isPreview === true,
    config: () => ({
      preview: { cors: false }, // `import()` doesn't take what came with `Vary: Origin` for the same
      build: {
        modulePreload: {
          polyfill: false,
          /** Which scripts are fetched at once, and not only when one that needs them has come. */
          resolveDependencies: (file, needed, { hostId, hostType }) => {
            if (hostType === "html") return needed;
            // What the app loads later needs a hundred files, whose names would weigh 2 KB in what the first screen waits for.
            return hostId.startsWith("assets/app-") ? [file] : [...new Set([file, ...needed])];
          },
        },
      },
    }),
    // In the place of what Vite itself puts around each import().
    transform: {
      filter: { id: /vite\/preload-helper/ },
      handler: () => `
        import { importFetched } from "${helper}";
        export const __vitePreload = importFetched;
        export const __vitePreloadThunk = (load, files) => importFetched(load, files).then((run) => run());`,
    },
    generateBundle: {
      order: "post",
      handler(_, bundle) {
        for (const file of Object.values(bundle)) {
          if (file.type !== "chunk") continue;
          const found = Array.from(file.code.matchAll(staticImports), ([, name]) => `assets/${name}`);
          if (String([...new Set(found)].sort()) !== String(file.imports.toSorted()))
            throw new Error(
              `The imports of ${file.fileName} are written in another way than the app reads them.`,
            );
        }
      },
    },
    // As whoever hosts the app does: otherwise the browser asks for each file once more, and that can get lost, too.
    configurePreviewServer: ({ middlewares }) => {
      middlewares.use(({ url = "" }, response, next) => {
        if (builtFile.test(url)) response.setHeader("Cache-Control", "max-age=31536000, immutable");
        next();
      });
    },
  };
}
