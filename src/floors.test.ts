/*
 * Checks the layering of the source folders by reading the files as text and comparing the floor
 * of each file with the floors of what it imports. Imports within one floor or to a lower one
 * pass; the others are listed by name in the failure.
 */
import { readdirSync, readFileSync } from "node:fs";
import { join, relative } from "node:path";
import { expect, test } from "vitest";

/** From the ground up. Folders of one line may use each other; a folder without a line stands with the one around it. */
const floors = [
  ["kit"],
  ["platform"],
  ["core/json"],
  ["core/storage"],
  ["core/environment"],
  ["core/crypto"],
  ["core"],
  ["core/log"],
  ["core/net"],
  ["core/config"],
  ["core/navigation", "core/pop_ups", "core/devtools", "core/file_cache", "core/testing"],
  ["pages"],
  ["ui"],
  ["update"],
  ["socket"],
  ["account"],
  ["media"],
  ["pay"],
  ["web"],
  ["news"],
  ["expert"],
  ["chat"],
  ["live"],
  ["short_video"],
  ["match"],
  ["data_centre"],
  ["messages"],
  ["mine"],
  ["home"],
  ["app"],
];

const root = import.meta.dirname;

/**
 * The deepest listed folder wins: "core/net/api_client.ts" stands on "core/net", while
 * "expert/rank/podium.tsx" climbs to "expert". A folder without any listed parent throws, so a new
 * top folder needs a line in `floors`.
 */
function floorOf(path: string): number {
  for (let folder = path; folder.includes("/"); ) {
    folder = folder.slice(0, folder.lastIndexOf("/"));
    const floor = floors.findIndex((names) => names.includes(folder));
    if (floor >= 0) return floor;
  }
  throw new Error(`${path} stands on no floor`);
}

test("imports go down, never up", () => {
  // Takes files within folders only and leaves out tests, which may therefore import from any
  // floor.
  const files = readdirSync(root, { recursive: true, encoding: "utf8" }).filter((path) =>
    /^[^/]+\/.*(?<!\.test)\.tsx?$/.test(path),
  );
  const upwards = files.flatMap((path) => {
    // The path has to begin with a dot, so packages are passed over. Type imports count as well.
    const imports = readFileSync(join(root, path), "utf8").matchAll(/(?:from|import\()\s*"(\.[^"]+)"/g);
    return [...imports]
      .map(([, target]) => relative(root, join(root, path, "..", target!)))
      .filter((target) => !target.startsWith("..") && floorOf(target) > floorOf(path))
      .map((target) => `${path} imports ${target}`);
  });
  expect(upwards, "what both need stands on the lower of their floors").toEqual([]);
});
