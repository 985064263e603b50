import { UserService } from "../account/user_service.ts";
import { AppConfigStore } from "../core/config/config_store.ts";
import { fetchResourceList, lastResourceList } from "../core/config/resource_lists.ts";
import { Container } from "../kit/container.ts";
import { Controller } from "../kit/controller.ts";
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
  private gridEntries = lastResourceList(gridList) ?? [];
  private listEntries = lastResourceList(rowList) ?? [];
  private areMenusFresh = false;

  get gridRows(): readonly MineMenuRow[] {
    return this.gridEntries.length > 0 ? readMenuRows(this.gridEntries) : defaultGridRows;
  }

  /** Not everybody sees the same: the user's record may come after the rows. */
  get listRows(): readonly MineMenuRow[] {
    const rows = readMenuRows(entriesFor(this.users.user?.type, this.listEntries));
    return rows.length > 0 ? rows : defaultListRows();
  }

  /** Whenever the user comes to the page: much of what it shows changes elsewhere. */
  async refresh(): Promise<boolean> {
    const config = Container.find(AppConfigStore);
    const [isCurrent] = await Promise.all([
      this.users.refresh(),
      this.loadMenus(),
      config.marketing.length === 0 && config.loadMarketing(), // the app may have started without a network
    ]);
    return isCurrent;
  }

  openRow(row: MineMenuRow): void {
    const publisher = this.listEntries.findLast(({ button }) => button === "publisher");
    void openMenuAction(row, publisher?.href);
  }

  /** Once; those of the last time serve until they have come. */
  private async loadMenus(): Promise<void> {
    if (this.areMenusFresh) return;
    const [grid, rows] = await Promise.all([gridList, rowList].map(fetchResourceList));
    if (grid!.success) this.gridEntries = grid!.data;
    if (rows!.success) this.listEntries = rows!.data;
    this.areMenusFresh = grid!.success && rows!.success;
    this.notify();
  }
}
