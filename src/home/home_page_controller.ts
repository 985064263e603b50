/*
 * Fills in what the shared channel logic needs for the path /home: which list to load, how to read
 * it, what to show without one, and which channel comes first.
 */
import { configItemJsonMap } from "../core/config/config_store.ts";
import type { ResourceConfigItem } from "../core/config/resource_api.ts";
import { Analytics } from "../platform/analytics.ts";
import { ChannelsController } from "./channels/channels_controller.ts";
import { trimmedText } from "./editor_values.ts";
import { type HomeChannelTab, homeChannelKinds, liveChannel, readHomeChannels } from "./home_channels.tsx";

/** The main tab 首页. */
export class HomePageController extends ChannelsController<HomeChannelTab> {
  readonly path = "/home";
  readonly kinds = homeChannelKinds;
  /**
   * Part of the storage key as well, so with another value the stored channels would no longer be
   * found.
   */
  protected readonly listId = "homePageConfigV2";
  protected readonly builtInChannels = [liveChannel];
  protected readonly readChannels = readHomeChannels;

  override openSearch(): void {
    Analytics.trackEvent("home_top_littile_button_click", "{title: 搜索按钮}");
    super.openSearch();
  }

  /**
   * The choice sits in an entry of the same list that is no channel itself, hence the search in
   * the raw items. Without it the result is empty, and the first channel opens.
   */
  protected firstChannelId(_: readonly HomeChannelTab[], items: readonly ResourceConfigItem[]): string {
    const config = items.find(({ button }) => button === "page_config");
    return trimmedText(configItemJsonMap(config ?? null).defaultChannelId);
  }
}
