/*
 * Runs the checks, a demo build, the unit tests and the journeys through the app, or, with
 * journeys named as arguments, just the build and those.
 */
import {
  installChromium,
  installOldChromium,
  installPackages,
  installWebKit,
  quickChecks,
  run,
  unitTests,
} from "./tools.mjs";

const journeys = process.argv.slice(2).join(" ");
/**
 * With the argument "webkit" only that browser is installed; without arguments both are.
 */
const walks = (journey) => !journeys || journeys.includes(journey);

installPackages();
const hasBrowser = installChromium();
if (walks("webkit") && !installWebKit()) console.log("There is no WebKit here: its journey is left out.");
if (walks("old_chromium") && !installOldChromium())
  console.log("Chromium 109 doesn't run here: its journey is left out.");
const build = () => run("production build", "vite build", { env: { VITE_BACKEND: "demo" } });

/**
 * `run` resolves to false on failure instead of rejecting, so later steps still run and report.
 */
const results = journeys ? [await build()] : await Promise.all([...quickChecks(), build()]);
if (!journeys) results.push(await unitTests({ live: true }));
if (hasBrowser)
  results.push(await run("journeys", `vitest run --project journeys ${journeys}`, { live: true }));
else {
  console.log("There is no Chromium here: the journeys through the app were left out.");
  results.push(!process.env.CI); // where nobody reads this, it is a failure
}
process.exit(results.every(Boolean) ? 0 : 1);
