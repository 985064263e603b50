import { existsSync, readdirSync, readFileSync } from "node:fs";
import { join } from "node:path";
import { expect, test, vi } from "vitest";
import { DebugFloatButtonService } from "../../core/devtools/debug_float_button_service.ts";
import { Settings } from "../../core/environment/settings.ts";
import { Container } from "../../kit/container.ts";
import { defaultGridRows, defaultListRows } from "../../mine/mine_menu_rows.ts";
import { openLeagueExperts } from "../../pages/expert_pages.ts";
import { openBasketballMatch, openFootballMatch } from "../../pages/match_pages.ts";
import { assetUrl } from "../../ui/images/asset_url.ts";
import { centreTab, mainTabs } from "../shell/main_tabs.tsx";
import { RouteTable } from "./route_table.tsx";

const tabs = [...mainTabs, centreTab("", "", "")];

const project = join(import.meta.dirname, "../../..");

/** Where code names a page: in a call of the router or of `pageOpener`, and in what links and menus lead to. */
const naming = /(?:\b(?:AppRouter\.\w+|pageOpener(?:<[^(]*>)?)\(|\b(?:path|href): )([^;,]*)/g;

test.each(["src", "server/features"])("every page that %s opens stands in the route table", (folder) => {
  const files = readdirSync(join(project, folder), { recursive: true, encoding: "utf8" }).filter((path) =>
    /(?<!\.test)\.tsx?$/.test(path),
  );
  const missing = files.flatMap((file) => {
    const code = readFileSync(join(project, folder, file), "utf8");
    const named = [...code.matchAll(naming)].flatMap(([, place]) => [...place!.matchAll(/"(\/\w[^"?]*)/g)]);
    return named
      .map(([, path]) => path!)
      .filter((path) => !RouteTable.has(path) && !tabs.some((tab) => tab.path === path))
      .map((path) => `${file} opens ${path}`);
  });
  expect(missing).toEqual([]);
});

test("the rows that 我的 shows by itself have their pictures, and lead somewhere", () => {
  const rows = [...defaultGridRows, ...defaultListRows()];
  const hasPicture = (icon: string) => existsSync(join(project, "public", assetUrl(icon)));
  const leadsOn = (path: string) => RouteTable.has(path) || URL.canParse(path);
  expect(rows.filter(({ icon, path }) => !hasPicture(icon) || !leadsOn(path))).toEqual([]);
});

test.each([
  [openFootballMatch, { id: 5, channelId: 2 }, { id: 5, sportsId: 1, channelId: 2 }],
  [openBasketballMatch, { id: "5", sportsId: 1 }, { id: 5, sportsId: 2 }],
  [openFootballMatch, "7", { id: 7, sportsId: 1 }],
  [openFootballMatch, undefined, { id: 0, sportsId: 1 }],
  [openLeagueExperts, { sportsId: "abc", leaguesId: "12" }, { sportsId: 0, leaguesId: 12, name: "" }],
  [openLeagueExperts, null, { sportsId: 0, leaguesId: 0, name: "" }],
])("%o reads %j", ({ read }, args, expected) => {
  expect(read(args)).toEqual(expected);
});

test("a link leads only developers to the pages where another backend is chosen", () => {
  vi.spyOn(Settings, "isDemo", "get").mockReturnValue(false);
  const button = Container.find(DebugFloatButtonService);
  const canOpen = () => ["/test", "/test/log_viewer"].map((path) => RouteTable.get(path)!.mayOpen?.({}));
  expect(canOpen()).toEqual([false, false]);
  button.isOn = true;
  expect(canOpen()).toEqual([true, true]);
});
