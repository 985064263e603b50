import { readdirSync, statSync } from "node:fs";
import { join } from "node:path";

/** What the build is made of. The demo backend isn't: it runs as it stands. */
const sources = ["src", "public", "vite", "index.html", "vite.config.ts", "package-lock.json"];
const forTests = /\.test\.|\btesting\b/;

/** Before the first journey: they walk through the last build, and would tell nobody that it is an old one. */
export function setup(): void {
  if (process.env.APP_URL) return;
  const builtAt = statSync("dist/index.html", { throwIfNoEntry: false })?.mtimeMs ?? 0;
  const newer = sources.flatMap(listFiles).find((file) => statSync(file).mtimeMs > builtAt);
  if (newer)
    console.warn(`The last build doesn't know ${newer} as it is now. VITE_BACKEND=demo npx vite build`);
}

const listFiles = (source: string): string[] =>
  statSync(source).isFile()
    ? [source]
    : readdirSync(source, { recursive: true, withFileTypes: true })
        .filter((entry) => entry.isFile() && !forTests.test(join(entry.parentPath, entry.name)))
        .map((entry) => join(entry.parentPath, entry.name));
