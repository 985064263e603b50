import { createHash } from "node:crypto";
import { relative } from "node:path";
import react from "@vitejs/plugin-react";
import type { Plugin } from "vite";
import { defineConfig } from "vitest/config";
import { demoBackend } from "./server/vite_plugin.ts";
import { assetFiles } from "./vite/asset_files.ts";
import { fetchedImports } from "./vite/fetched_imports.ts";
import { firstPages } from "./vite/first_pages.ts";

/** The hosts of the demo have no certificates. */
let otherHosts = "https:";

/**
 * What the built app may load. Scripts are its own alone. Pictures, streams and H5 pages come from hosts that only the
 * backend knows, and the app also fetches pictures and streams as data.
 */
const contentSecurityPolicy: Plugin = {
  name: "content-security-policy",
  apply: "build",
  configResolved: ({ env }) => {
    if (env.VITE_BACKEND === "demo") otherHosts = "https: http:";
  },
  transformIndexHtml: (html) => [
    {
      tag: "meta",
      injectTo: "head-prepend",
      attrs: {
        "http-equiv": "Content-Security-Policy",
        content: [
          "default-src 'self'",
          ["script-src 'self' 'wasm-unsafe-eval'", ...inlineScriptsOf(html)].join(" "),
          "style-src 'self' 'unsafe-inline'",
          "img-src 'self' https: data: blob:",
          "media-src 'self' https: blob:",
          `connect-src 'self' ${otherHosts} wss:`,
          `frame-src 'self' ${otherHosts}`,
          "object-src 'none'",
          "base-uri 'none'",
          "form-action 'none'",
        ].join("; "),
      },
    },
  ],
};

const inlineScriptsOf = (html: string) =>
  [...html.matchAll(/<script>(.*?)<\/script>/gs)].map(
    ([, code = ""]) => `'sha256-${createHash("sha256").update(code).digest("base64")}'`,
  );

/** What the app imports on demand and elsewhere at once would come at once. */
const lateFilesComeLate: Plugin = {
  name: "late-files-come-late",
  apply: "build",
  onLog(_, { code, message }) {
    if (code === "INEFFECTIVE_DYNAMIC_IMPORT")
      throw new Error(`${message}\nWhat others need of it, such as its opener, goes into another file.`);
  },
};

/** Vite's own names also tell the line, which weighs a third of a KB in what the first screen waits for. */
function classNameOf(name: string, file: string): string {
  const path = relative(import.meta.dirname, file);
  return `${name}_${createHash("sha256").update(path).digest("base64url").slice(0, 4)}`;
}

export default defineConfig({
  css: { modules: { generateScopedName: classNameOf } },
  plugins: [
    react(),
    assetFiles(),
    demoBackend(),
    contentSecurityPolicy,
    firstPages(),
    lateFilesComeLate,
    fetchedImports(),
  ],
  preview: { host: true, port: Number(process.env.PORT ?? 4173), strictPort: process.env.PORT !== undefined },
  server: { host: true, port: Number(process.env.PORT ?? 5173), strictPort: process.env.PORT !== undefined },
  build: { target: "es2022", chunkSizeWarningLimit: 1000 },
  test: {
    pool: "threads",
    silent: "passed-only",
    testTimeout: 60_000, // on a busy machine the slowest take several seconds
    projects: [
      {
        extends: true,
        test: {
          name: "code",
          isolate: false,
          include: ["src/**/*.test.ts", "server/**/*.test.ts"],
          setupFiles: ["src/kit/testing/setup.ts", "src/core/testing/setup.ts"],
        },
      },
      {
        extends: true,
        test: {
          name: "views",
          isolate: false,
          environment: "happy-dom",
          include: ["src/**/*.test.tsx"],
          setupFiles: [
            "src/kit/testing/setup.ts",
            "src/core/testing/setup.ts",
            "src/kit/testing/views_setup.ts",
          ],
        },
      },
      {
        extends: true,
        test: {
          name: "journeys",
          globalSetup: "tests/journeys/old_build.ts",
          include: ["tests/journeys/**/*.test.ts"],
          testTimeout: 120_000,
          retry: 1, // a busy machine can make a browser miss a touch
          hookTimeout: 60_000,
          expect: { poll: { timeout: 20_000 } },
          maxWorkers: 4,
        },
      },
    ],
  },
});
