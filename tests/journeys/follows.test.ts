/*
 * Follows a team from the empty list of followed matches, checks that only its matches appear
 * there, and leaves it again from the list of followed teams. The reset lets the account start
 * without any.
 */
import { beforeEach, expect, test } from "vitest";
import { demo, openApp } from "./app.ts";
import { follow, onTop, passLogin, see, tap } from "./steps.ts";

beforeEach(() => demo("reset"));

test("a team that is followed at the app's invitation brings its matches to 关注, until it is left", async () => {
  const page = await openApp("/match");
  const showFollowed = () => page.getByRole("tab", { name: "关注", exact: true }).tap();
  // Tabs that are out of use stay in the page as inert; their matches must not be counted.
  const matches = () => page.locator("[data-match]:not([inert] *)").allTextContents();
  await showFollowed();
  await tap(page, "登录");
  await passLogin(page, "13800000003");
  await see(page, "暂无比赛");
  await page.getByRole("tab", { name: "全部", exact: true }).tap();
  await showFollowed();
  await tap(page, "去关注");
  await tap(page, "关注利物浦");
  await onTop(page).getByRole("tab", { name: "英超(1)" }).waitFor();
  await page.goBack();
  await expect.poll(async () => (await matches()).length).toBeGreaterThan(0);
  expect((await matches()).filter((match) => !match.includes("利物浦"))).toEqual([]);

  await follow(page, "/my/focus");
  await onTop(page).getByRole("tab", { name: "球队" }).tap();
  await tap(page, "已关注利物浦");
  // The exact name matters, since "已关注利物浦" contains it too.
  await onTop(page).getByRole("button", { name: "关注利物浦", exact: true }).waitFor();
  await page.goBack();
  await expect.poll(matches).toEqual([]);
});
