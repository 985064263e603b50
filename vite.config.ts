import react from "@vitejs/plugin-react";
import { defineConfig } from "vitest/config";
import { assetFiles } from "./vite/asset_files.ts";

export default defineConfig({
  plugins: [react(), assetFiles()],
  server: { host: true, port: Number(process.env.PORT ?? 5173), strictPort: process.env.PORT !== undefined },
  build: { target: "es2022", chunkSizeWarningLimit: 1000 },
  test: {
    projects: [
      {
        extends: true,
        test: {
          name: "code",
          include: ["src/**/*.test.ts", "server/**/*.test.ts"],
          setupFiles: ["src/kit/testing/setup.ts"],
        },
      },
      {
        extends: true,
        test: {
          name: "views",
          environment: "happy-dom",
          include: ["src/**/*.test.tsx"],
          setupFiles: ["src/kit/testing/setup.ts", "src/kit/testing/views_setup.ts"],
        },
      },
    ],
  },
});
