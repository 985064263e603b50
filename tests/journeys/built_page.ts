import { mkdtempSync, rmSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { build, type PreviewServer, preview } from "vite";
import { afterAll } from "vitest";

/** Builds a page of `pages/`: each hands out a part of the app that no page of its own does. */
export async function buildPage(name: string) {
  process.env.VITE_BACKEND = "demo";
  const path = `tests/journeys/pages/${name}.html`;
  const outDir = mkdtempSync(join(tmpdir(), "built_page_"));
  const options = { logLevel: "error", build: { outDir, emptyOutDir: true } } as const;
  await build({ ...options, build: { ...options.build, rollupOptions: { input: path } } });

  let server: PreviewServer | undefined;
  afterAll(async () => {
    await server?.close();
    rmSync(outDir, { recursive: true, force: true });
  });
  return {
    /** Starts its server with a demo backend, and gives the page's address. */
    async serve(port = 0): Promise<URL> {
      server = await preview({ ...options, preview: { host: "127.0.0.1", port, strictPort: port > 0 } });
      return new URL(path, server.resolvedUrls!.local[0]);
    },
    stop: () => server?.close(),
  };
}
