import { readFileSync } from "node:fs";
import { join } from "node:path";
import type { Backend } from "../backend.ts";

const files = {
  "/h5/": { file: "site.html", type: "text/html" },
  "/h5/m/": { file: "site.html", type: "text/html" },
  "/h5/site.css": { file: "site.css", type: "text/css" },
  "/h5/site.js": { file: "site.js", type: "text/javascript" },
  "/h5/stranger": { file: "stranger.html", type: "text/html" },
  "/h5/poster.svg": { file: "poster.svg", type: "image/svg+xml" },
};

/** The operator's site, whose pages stand behind the "#" of its address, and a page of somebody else. */
export function webPages(backend: Backend) {
  for (const [path, { file, type }] of Object.entries(files))
    backend.serve(path, () => ({
      type: `${type}; charset=utf-8`,
      body: readFileSync(join(import.meta.dirname, "../h5", file)),
    }));
}
