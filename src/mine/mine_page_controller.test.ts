/*
 * Checks which menu rows MinePageController offers as the network and the user's record come and
 * go. The fake backend tells the two menus apart by their id and fails while isOnline is false.
 * Sign-in and navigation are replaced, so that opening a row can be read from the calls to
 * AppRouter.push.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { UserInfoModel } from "../account/user_models.ts";
import { UserService } from "../account/user_service.ts";
import { AppConfigStore } from "../core/config/config_store.ts";
import { AppRouter } from "../core/navigation/app_router.ts";
import { Session } from "../core/session.ts";
import { accept, fakeBackend, unreachable } from "../core/testing/fake_backend.ts";
import { Container } from "../kit/container.ts";
import { openController } from "../kit/testing/open_controller.ts";
import { defaultGridRows, defaultListRows } from "./mine_menu_rows.ts";
import { MinePageController } from "./mine_page_controller.ts";

const publisher = "https://publisher.test/?token=TOKEN";
/**
 * The first and last entries have the same broken extInfo: it doesn't matter for a plain entry,
 * but hides a join entry from everybody. The type comes once as a number and once as a string, and
 * both must match.
 */
const listEntries = [
  { title: "我的客服", href: "/my/contact", extInfo: "{" },
  { button: "join", title: "成为专家", extInfo: '{"type":1}', href: "https://web.test/join" },
  { button: "join", title: "专家后台", extInfo: '{"type":"2"}', href: "https://web.test/join" },
  { button: "publisher", title: "发布方案", extInfo: '{"type":2}', href: publisher },
  { button: "join", title: "未填写", extInfo: "{" },
];
const gridEntries = [{ title: "订单" }, { button: "join", title: "专家后台", extInfo: '{"type":2}' }];

let isOnline: boolean;
let users: UserService;

beforeEach(() => {
  isOnline = true;
  // Put in place before any controller is made, because the controller looks the service up while
  // its fields are set.
  users = Container.put(UserService, new UserService());
  fakeBackend({
    "/resource/app-do/list": (data) => {
      if (!isOnline) return unreachable;
      return accept((data as { id: string }).id === "mine_row_n4" ? listEntries : gridEntries);
    },
  });
  vi.spyOn(Session, "ensureLoggedIn").mockResolvedValue(true);
  vi.spyOn(AppRouter, "push").mockResolvedValue(undefined);
});

test("the app's own menus serve until those of the editors come, and banners are asked for again", async () => {
  const config = Container.put(AppConfigStore, new AppConfigStore());
  const mine = openController(new MinePageController());
  isOnline = false;
  await mine.refresh();
  expect([mine.gridRows, mine.listRows]).toEqual([defaultGridRows, defaultListRows()]);
  isOnline = true;
  // The failed load left the menus without data, so this refresh asks for them again. Once they
  // have data it wouldn't.
  await mine.refresh();
  expect(mine.gridRows.map(({ title }) => title)).toEqual(["订单", "专家后台"]); // these are for everybody
  expect(config.marketing).not.toEqual([]);
});

test("an expert whose record comes late still gets an expert's menu", async () => {
  const mine = openController(new MinePageController());
  await mine.refresh();
  expect(mine.listRows.map(({ title }) => title)).toEqual(["我的客服", "成为专家"]);
  // No refresh follows: listRows filters anew at each read. Type 2 drops the entry for type 1 and
  // lets "2" and 2 in.
  users.user = UserInfoModel.create({ id: "7", type: 2 });
  expect(mine.listRows.map(({ title }) => title)).toEqual(["我的客服", "专家后台", "发布方案"]);
  mine.openRow(mine.listRows[1]!);
  // The row's own address is the join page. What opens is the address of the publisher entry,
  // under the title of the row that was tapped.
  expect(AppRouter.push).toHaveBeenLastCalledWith(publisher, {}, { parameters: { title: "专家后台" } });
});
