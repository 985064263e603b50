import { readdirSync, readFileSync } from "node:fs";
import { join, relative } from "node:path";
import { expect, test } from "vitest";

/** From the ground up; features share a floor. */
const floors = [["platform", "kit"], ["core"], ["pages"], ["ui"], ["features"], ["app"]];

const root = import.meta.dirname;
const floorOf = (path: string) => {
  const folder = path.split("/")[0]!;
  const floor = floors.findIndex((names) => names.includes(folder));
  return floor < 0 ? floors.findIndex(([name]) => name === "features") : floor;
};

test("imports go down, never up", () => {
  const files = readdirSync(root, { recursive: true, encoding: "utf8" }).filter((path) =>
    /^[^/]+\/.*(?<!\.test)\.tsx?$/.test(path),
  );
  const upwards = files.flatMap((path) => {
    const imports = readFileSync(join(root, path), "utf8").matchAll(/(?:from|import\()\s*"(\.[^"]+)"/g);
    return [...imports]
      .map(([, target]) => relative(root, join(root, path, "..", target!)))
      .filter((target) => !target.startsWith("..") && floorOf(target) > floorOf(path))
      .map((target) => `${path} imports ${target}`);
  });
  expect(upwards).toEqual([]);
});
