/*
 * Checks which address a name leads to, how photographs are told from drawings, and that the
 * picture names quoted in the sources have files. The last check reads the real folders by
 * relative paths, so it depends on running in the project's root.
 */
import { mkdirSync, mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { expect, test } from "vitest";
import { listFiles, listPhotographs } from "../../../vite/asset_files.ts";
import { assetUrl } from "./asset_url.ts";

// The first drawing is fetched from its file; the second is carried in the code, so its address
// holds the whole SVG.
test("a name finds its drawing whatever kind it names", () => {
  const drawing = "/assets/images/common/placeholder/placeholder_icon.svg";
  expect(assetUrl("assets/images/common/placeholder/placeholder_icon.png")).toBe(drawing);
  expect(assetUrl("assets/images/common/close_white.png")).toMatch(/^data:image\/svg\+xml,/);
});

test("a photograph is told from the drawing that it replaces", () => {
  const folder = mkdtempSync(join(tmpdir(), "assets_"));
  mkdirSync(join(folder, "a"));
  for (const name of ["a/goal.svg", "a/goal.jpg", "z.svg"]) writeFileSync(join(folder, name), "");
  expect(listPhotographs(folder)).toEqual(["a/goal.jpg"]);
  rmSync(folder, { recursive: true });
});

test("every picture that the code names has a file", () => {
  const names = sourceFiles("src").flatMap((path) => readFileSync(path, "utf8").match(literalName) ?? []);
  expect([...new Set(names)].filter((name) => !isServed(name))).toEqual([]);
});

/** A name in quotes; it may hold a "${…}" that is filled in while the app runs. */
const literalName = /(?<=["'`])assets\/images\/(\$\{[^}]*\}|[\w/.-])+/g;

/**
 * Leaves out asset_url.ts, too, whose own comment quotes a name as an example.
 */
const sourceFiles = (folder: string) =>
  readdirSync(folder, { recursive: true, encoding: "utf8" })
    .filter((path) => /\.(tsx?|css)$/.test(path) && !/\.test\.tsx?$|asset_url\.ts$/.test(path))
    .map((path) => join(folder, path));

const paths = listFiles("public/assets");

/**
 * `assets/images/${kind}.png` becomes `^assets/images/\w+\.\w+$`: the extension may differ, and
 * what is filled in can't hold a slash.
 */
function isServed(name: string) {
  const pattern = name.replace(/\.\w+$/, "").replace(/\$\{[^}]*\}/g, "\\w+");
  return paths.some((path) => new RegExp(`^${pattern}\\.\\w+$`).test(`assets/${path}`));
}
