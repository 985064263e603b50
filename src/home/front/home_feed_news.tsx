/*
 * Draws the loaded articles of the feed as rows, spaced as the editors' layout says.
 */
import { useView } from "../../kit/use_controller.tsx";
import { NewsListRow } from "../../news/news_list_row.tsx";
import { openNewsItem } from "../../news/open_news_item.ts";
import { ListRows } from "../../ui/lists/list_rows.tsx";
import type { HomeFeedChannelController } from "./home_feed_channel_controller.ts";

export function HomeFeedNews({ page }: { page: HomeFeedChannelController }) {
  // The layout is set by now: the feed section that renders these rows is itself drawn from it.
  const { news, layout } = useView(page);
  return (
    <ListRows items={news.rows} rowKey={news.rowKey}>
      {(item) => (
        <div style={{ paddingTop: layout!.components.feed.itemSpacing }}>
          <NewsListRow item={item} onTap={() => openNewsItem(item)} />
        </div>
      )}
    </ListRows>
  );
}
