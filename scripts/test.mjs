import { installPackages, quickChecks, run } from "./tools.mjs";

installPackages();
const results = await Promise.all(quickChecks());
results.push(await run("unit tests", ["vitest", "run"], { live: true }));
results.push(await run("production build", ["vite", "build"]));
process.exit(results.every(Boolean) ? 0 : 1);
