/*
 * Checks how stored entries change the look of the tab bar. Each call reads the storage anew, so
 * the same entries can be tried on an even and an odd number of tabs.
 */
import { expect, test } from "vitest";
import { StorageService } from "../../core/storage/storage_service.ts";
import { dressTabBar } from "./tab_bar_config.ts";

const page = { render: () => null };
/**
 * Discover comes last here, so that four tabs leave it out and five include it.
 */
const tabs = (count: number) =>
  ["/home", "/match", "/message", "/mine", "/discover"]
    .slice(0, count)
    .map((path) => ({ title: path, path, page, icon: "own.png", selectedIcon: "own_selected.png" }));

test("the bar wears what the editors have sent; what can't be read or has no picture changes nothing", async () => {
  await StorageService.setString("tabBarList", "{");
  expect(dressTabBar(tabs(4))).toMatchObject({ tabs: tabs(4), iconHeight: 24, background: "" });

  await StorageService.writeJson("tabBarList", [
    { button: "tab", imgUrl: "/bar.png", content: '{"iconh":30,"iconTopPadding":"2"}' },
    { button: "item", href: "/match", imgUrl: "/ball.png" },
    { button: "selected", href: "/match", imgUrl: "" },
    { button: "center", href: "https://example.com", imgUrl: "/cup.png", title: "杯赛" },
  ]);
  // The height is a number and the top padding a text, yet both are read as numbers; the missing
  // bottom padding falls back to 0.
  const look = dressTabBar(tabs(4));
  expect(look).toMatchObject({
    background: "/bar.png",
    iconHeight: 30,
    iconTopPadding: 2,
    iconBottomPadding: 0,
  });
  expect(look.tabs.map(({ title }) => title)).toEqual(["/home", "/match", "杯赛", "/message", "/mine"]);
  // The entry for the selected icon has an empty picture, so no `selectedIconUrl` appears.
  expect(look.tabs[1]).toEqual({ ...tabs(2)[1], iconUrl: "/ball.png" });
  expect(dressTabBar(tabs(5)).tabs).toHaveLength(5); // no middle is left
  await StorageService.remove("tabBarList");
});
