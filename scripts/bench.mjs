import { installChromium, installPackages } from "./tools.mjs";

installPackages();
if (!installChromium()) throw new Error("The figures need a Chromium on this machine");
process.env.VITE_BACKEND = "demo";
process.env.NODE_ENV = "production"; // otherwise React would be the slower one for developers
const { runnerImport } = await import("vite");
const { module } = await runnerImport("./tests/bench/bench.ts");
await module.bench({ ofStartAlone: process.argv[2] === "start" });
process.exit();
