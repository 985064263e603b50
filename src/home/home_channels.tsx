import { configItemJsonMap } from "../core/config/config_store.ts";
import type { ResourceConfigItem } from "../core/config/resource_api.ts";
import { looseInt } from "../core/json/loose_values.ts";
import { once } from "../core/json/once.ts";
import { onDemand } from "../kit/on_demand.tsx";
import type { Channel, ChannelKinds } from "./channels/channel.ts";
import { trimmedText } from "./editor_values.ts";
import { HomeFeedChannelView } from "./front/home_feed_channel_view.tsx";

export interface HomeChannelTab extends Channel {
  /** The section of the news that a feed shows. */
  classId: number | null;
}

export const liveChannel: HomeChannelTab = {
  id: "homepage_live",
  rid: "homepage_live",
  title: "直播",
  icon: "",
  classId: null,
};

const LiveChannel = onDemand(() =>
  import("./live/news_live_tab_view.tsx").then((file) => file.NewsLiveTabView),
);

/** What can stand under the main tab 首页. */
export const homeChannelKinds: ChannelKinds<HomeChannelTab> = {
  homepage_live: { title: "直播", render: () => LiveChannel.render({}), popUpName: "直播" },
  homepage_news: { title: "资讯", render: (channel) => <HomeFeedChannelView channel={channel} /> },
};

/** Entries that are no channel, or one that this app doesn't know, are left out; of two with one id the second is. */
export function readHomeChannels(items: readonly ResourceConfigItem[]): HomeChannelTab[] {
  return items.flatMap((item) => readHomeChannel(item) ?? []).filter(once(({ id }) => id));
}

function readHomeChannel(item: ResourceConfigItem): HomeChannelTab | null {
  if (item.button !== "channel") return null;
  const content = configItemJsonMap(item);
  const id = trimmedText(content.channelId);
  const rid = trimmedText(content.rid);
  const classId = looseInt.fromJson(content.classId);
  const kind = Object.hasOwn(homeChannelKinds, rid) && homeChannelKinds[rid];
  if (id === "" || !kind || (rid === "homepage_news" && classId === null)) return null;
  return { id, rid, title: item.title.trim() || kind.title, icon: item.imgUrl, classId };
}
