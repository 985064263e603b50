/*
 * Checks that loaded files are handed over only while the user stays where he asked.
 */
import { expect, test } from "vitest";
import { AppRouter } from "./app_router.ts";
import { loadToOpen } from "./load_to_open.ts";

test("files that come after the user has gone on open nothing over what he does now", async () => {
  const page = (name: string) => ({ name, kind: "page" as const, render: () => null });
  AppRouter.stack.reset(page("/main"));
  const file = {};
  const load = loadToOpen(async () => file);
  expect(await load()).toBe(file);
  // Not awaited: the place is marked before the first wait, so the push follows it.
  const opening = load();
  AppRouter.stack.push(page("/my/about"));
  expect(await opening).toBeNull();
});
