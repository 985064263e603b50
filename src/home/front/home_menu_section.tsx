/*
 * Shows the configured menu entries as a grid of icons in pages and opens the one that is tapped.
 * An entry whose settings name a league and a known tab leads to the data centre; the rest go the
 * general way for configured items.
 */
import { configItemJsonMap } from "../../core/config/config_store.ts";
import type { ResourceConfigItem } from "../../core/config/resource_api.ts";
import { looseInt } from "../../core/json/loose_values.ts";
import { openResourceItem } from "../../core/navigation/open_resource_item.ts";
import { openDataCentre } from "../../pages/data_pages.ts";
import { PagedIconGrid } from "../../ui/lists/paged_icon_grid.tsx";
import type { HomeLayoutConfig } from "./home_layout_config.ts";

/** Pictures that lead on: to a league, or wherever the editors want. */
export function HomeMenuSection({ layout: { menus, components } }: { layout: HomeLayoutConfig }) {
  const { marginHorizontal, fontSize, ...menu } = components.menu;
  // The grid gets trimmed copies, while a tap looks up the untouched item by its index. The copies
  // must therefore keep the order and number of the menus.
  return (
    <div style={{ padding: `0 ${marginHorizontal}px` }}>
      <PagedIconGrid
        entries={menus.map((item) => ({ ...item, title: item.title.trim(), fontSize }))}
        onTap={(_, index) => openMenu(menus[index]!)}
        columns={menu.columnCount}
        rows={menu.rowCount}
        marginTop={menu.marginTop}
        paddingTop={menu.paddingTop}
        paddingBottom={menu.paddingBottom}
        rowGap={menu.paddingRow}
        cellHeight={menu.contentHeight}
        imageWidth={menu.imgWidth}
        imageHeight={menu.imgHeight}
        textOffset={menu.textOffset}
        fit="fill"
      />
    </div>
  );
}

const leagueTabs = ["standing", "schedule", "player", "team"];

/**
 * Both parts are needed: a readable league without a known tab, or a tab without a league, is
 * opened as an ordinary item. A missing key becomes an empty text, which is in no list of tabs.
 */
function openMenu(item: ResourceConfigItem): void {
  const { leagueId, key } = configItemJsonMap(item);
  const league = looseInt.fromJson(leagueId);
  const tab = String(key ?? "");
  if (league !== null && leagueTabs.includes(tab)) void openDataCentre({ leagueId: league, tab });
  else void openResourceItem(item);
}
