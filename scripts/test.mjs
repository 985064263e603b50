import { installChromium, installPackages, quickChecks, run } from "./tools.mjs";

installPackages();
const hasBrowser = installChromium();

const results = await Promise.all([
  ...quickChecks(),
  run("production build", "vite build", { env: { VITE_BACKEND: "demo" } }),
]);
results.push(await run("unit tests", "vitest run --project code --project views", { live: true }));
if (hasBrowser) results.push(await run("journeys", "vitest run --project journeys", { live: true }));
else console.log("There is no Chromium here: the journeys through the app were left out.");
process.exit(results.every(Boolean) ? 0 : 1);
