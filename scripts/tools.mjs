import { spawn, spawnSync } from "node:child_process";
import { createHash } from "node:crypto";
import { existsSync, readFileSync, writeFileSync } from "node:fs";

/** Installs the packages of the lock file unless that has been done. */
export function installPackages() {
  const lock = createHash("sha256").update(readFileSync("package-lock.json")).digest("hex");
  const mark = "node_modules/.installed_lock";
  if (existsSync(mark) && readFileSync(mark, "utf8") === lock) return;
  console.log("Installing packages …");
  const { status } = spawnSync("npm", ["ci", "--no-audit", "--no-fund"], { stdio: "inherit" });
  if (status !== 0) process.exit(status ?? 1);
  writeFileSync(mark, lock);
}

/** Runs a command of the project's packages; its output is shown when it fails, or at once when `live`. */
export function run(name, args, { live = false, env = {} } = {}) {
  const started = Date.now();
  return new Promise((resolve) => {
    const child = spawn("npx", ["--no-install", ...args], {
      stdio: live ? "inherit" : "pipe",
      env: { ...process.env, ...env },
    });
    let output = "";
    child.stdout?.on("data", (chunk) => (output += chunk));
    child.stderr?.on("data", (chunk) => (output += chunk));
    child.on("close", (status) => {
      if (status !== 0) console.log(output);
      console.log(
        `${status === 0 ? "ok    " : "FAILED"} ${name} (${((Date.now() - started) / 1000).toFixed(1)} s)`,
      );
      resolve(status === 0);
    });
  });
}

/** The checks that answer in seconds. */
export const quickChecks = () => [
  run("types", ["tsc", "-p", "."]),
  run("lint and format", ["biome", "check", "."]),
];

const findsChromium = () =>
  ["chromium", "chromium-browser", "google-chrome", "google-chrome-stable"].some(
    (name) => spawnSync(name, ["--version"]).status === 0,
  ) || existsSync(process.env.CHROMIUM ?? "/Applications/Google Chrome.app");

/** Takes Chromium from the system's packages where there are some and it may. Tells whether there is a browser. */
export async function installChromium() {
  if (findsChromium()) return true;
  if (process.getuid?.() !== 0 || spawnSync("apt-get", ["--version"]).status !== 0) return false;
  console.log("Installing Chromium …");
  const install =
    "apt-get update -qq && apt-get install -y -qq --no-install-recommends chromium fonts-noto-cjk";
  spawnSync("sh", ["-c", install], {
    stdio: ["ignore", "ignore", "inherit"],
    env: { ...process.env, DEBIAN_FRONTEND: "noninteractive" },
  });
  return findsChromium();
}
