import { installPackages, quickChecks, run } from "./tools.mjs";

installPackages();
const results = await Promise.all([
  ...quickChecks(),
  run("tests", "vitest run --project code --project views --reporter=dot"),
]);
process.exit(results.every(Boolean) ? 0 : 1);
