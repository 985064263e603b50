import { spawn, spawnSync } from "node:child_process";
import { existsSync, readFileSync } from "node:fs";
import { chromiumPath } from "./chromium.mjs";

/** Installs the packages of the lock file unless that has been done. */
export function installPackages() {
  if (areInstalled()) return;
  console.log("Installing packages …");
  const { status } = spawnSync("npm ci --no-audit --no-fund", { shell: true, stdio: "inherit" });
  if (status !== 0) process.exit(status ?? 1);
}

function areInstalled() {
  const listOfNpm = "node_modules/.package-lock.json";
  if (!existsSync(listOfNpm)) return false;
  const packagesOf = (file) => JSON.parse(readFileSync(file, "utf8")).packages;
  const installed = packagesOf(listOfNpm);
  return Object.entries(packagesOf("package-lock.json")).every(
    // Optional ones belong to other kinds of machines.
    ([path, { version, optional }]) => path === "" || optional || installed[path]?.version === version,
  );
}

/** Runs a command, also one of the packages; its output is shown when it fails, or at once when `live`. */
export function run(name, command, { live = false, env = {} } = {}) {
  const started = Date.now();
  return new Promise((resolve) => {
    const child = spawn(command, {
      shell: true,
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
export const quickChecks = () => [run("types", "tsc -p ."), run("lint and format", "biome check .")];

/** Takes Chromium from the system's packages where there are some and it may. Tells whether there is a browser. */
export function installChromium() {
  if (chromiumPath()) return true;
  if (process.getuid?.() !== 0 || spawnSync("apt-get", ["--version"]).status !== 0) return false;
  console.log("Installing Chromium …");
  const install =
    "apt-get update -qq && apt-get install -y -qq --no-install-recommends chromium fonts-noto-cjk";
  spawnSync(install, {
    shell: true,
    stdio: ["ignore", "ignore", "inherit"],
    env: { ...process.env, DEBIAN_FRONTEND: "noninteractive" },
  });
  return chromiumPath() !== undefined;
}
