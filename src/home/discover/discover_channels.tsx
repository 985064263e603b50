import { configItemJsonMap } from "../../core/config/config_store.ts";
import type { ResourceConfigItem } from "../../core/config/resource_api.ts";
import { stopAllLivePlayback } from "../../core/live_playback.ts";
import { MatchSportsType } from "../../core/match_sports_type.ts";
import { onDemand } from "../../kit/on_demand.tsx";
import type { Channel, ChannelKinds } from "../channels/channel.ts";

export interface DiscoverChannel extends Channel {
  /** The page opens with it, unless a show rule names another one. */
  isChosen: boolean;
}

const ModelTab = onDemand(() =>
  import("../model_tab/home_model_tab_view.tsx").then((file) => file.HomeModelTabView),
);
const SportChannelView = onDemand(() =>
  import("../sport/home_sport_channel_view.tsx").then((file) => file.HomeSportChannelView),
);
const football = { rid: "homepage_foot", title: "足球", sportsId: MatchSportsType.football };
const basketball = { rid: "homepage_bas", title: "篮球", sportsId: MatchSportsType.basketball };
const VideoChannel = onDemand(() => import("./video_channel.tsx").then((file) => file.VideoChannel));

/** What can stand under the main tab 发现. */
export const discoverChannelKinds: ChannelKinds<DiscoverChannel> = {
  homepage_video: {
    title: "视频",
    render: () => VideoChannel.render({}),
    isBehindBar: true,
    onChosen: stopAllLivePlayback,
  },
  homepage_foot: {
    title: "足球",
    render: () => SportChannelView.render({ channel: football }),
    popUpName: "足球",
  },
  homepage_bas: {
    title: "篮球",
    render: () => SportChannelView.render({ channel: basketball }),
    popUpName: "篮球",
  },
  homepage_model: { title: "模型", render: () => ModelTab.render({}) },
};

/** All of them, as long as the editors have no list. */
export const builtInChannels = Object.entries(discoverChannelKinds).map(
  ([rid, { title }]): DiscoverChannel => ({ id: rid, rid, title, icon: "", isChosen: false }),
);

/** Entries that are no channel, or one that this app doesn't know, are left out. One that comes twice has two tabs. */
export function readDiscoverChannels(items: readonly ResourceConfigItem[]): DiscoverChannel[] {
  const channels = items.flatMap((item) => readDiscoverChannel(item) ?? []);
  return channels.map((channel, index) => {
    const before = channels.slice(0, index).filter(({ rid }) => rid === channel.rid).length;
    return before === 0 ? channel : { ...channel, id: `${channel.rid}_${before}` };
  });
}

function readDiscoverChannel(item: ResourceConfigItem): DiscoverChannel | null {
  const { rid, select } = configItemJsonMap(item);
  const known = builtInChannels.find((channel) => channel.rid === rid);
  if (item.button !== "channel" || !known) return null;
  return { ...known, title: item.title || known.title, icon: item.imgUrl, isChosen: select === 1 };
}
