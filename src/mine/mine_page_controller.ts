import { UserService } from "../account/user_service.ts";
import { AppConfigStore } from "../core/config/config_store.ts";
import type { ResourceConfigItem } from "../core/config/resource_api.ts";
import { fetchResourceList, lastResourceList } from "../core/config/resource_lists.ts";
import { Container } from "../kit/container.ts";
import { Controller } from "../kit/controller.ts";
import { Loaded } from "../ui/page_states/loaded.ts";
import { PullRefreshController } from "../ui/refresh_list/pull_refresh_controller.ts";
import {
  defaultGridRows,
  defaultListRows,
  entriesFor,
  type MineMenuRow,
  readMenuRows,
} from "./mine_menu_rows.ts";
import { openMenuAction } from "./open_menu_action.ts";

const gridList = "mine_row_n1";
const rowList = "mine_row_n4";

/** Those of the last time serve until the server answers; on a new phone there are none yet. */
export async function loadFirstMenus(): Promise<void> {
  const missing = [gridList, rowList].filter((id) => lastResourceList(id) === null);
  await Promise.all(missing.map(fetchResourceList));
}

/** What the user has, and the menus that the editors set up. */
export class MinePageController extends Controller {
  readonly refresher = new PullRefreshController({ onRefresh: () => this.refresh() });

  private readonly users = Container.find(UserService);
  private readonly grid = this.menuOf(gridList);
  private readonly list = this.menuOf(rowList);
  private readonly lastGrid = lastResourceList(gridList) ?? [];
  private readonly lastList = lastResourceList(rowList) ?? [];

  get gridRows(): readonly MineMenuRow[] {
    const entries = this.grid.data ?? this.lastGrid;
    return entries.length > 0 ? readMenuRows(entries) : defaultGridRows;
  }

  /** Not everybody sees the same: the user's record may come after the rows. */
  get listRows(): readonly MineMenuRow[] {
    const rows = readMenuRows(entriesFor(this.users.user?.type, this.listEntries));
    return rows.length > 0 ? rows : defaultListRows();
  }

  private get listEntries(): readonly ResourceConfigItem[] {
    return this.list.data ?? this.lastList;
  }

  /** Whenever the user comes to the page: much of what it shows changes elsewhere. */
  async refresh(): Promise<boolean> {
    const config = Container.find(AppConfigStore);
    const [isCurrent] = await Promise.all([
      this.users.refresh(),
      ...[this.grid, this.list].map((menu) => menu.data || menu.load()), // once
      config.marketing.length === 0 && config.loadMarketing(), // the app may have started without a network
    ]);
    return isCurrent;
  }

  openRow(row: MineMenuRow): void {
    const publisher = this.listEntries.findLast(({ button }) => button === "publisher");
    void openMenuAction(row, publisher?.href);
  }

  private menuOf(id: string): Loaded<ResourceConfigItem[]> {
    return this.own(
      new Loaded(
        () => fetchResourceList(id),
        () => this.notify(),
      ),
    );
  }
}
