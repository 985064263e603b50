/*
 * Fills in what `ChannelsController` leaves open for 发现: its path, list, kinds, and the choice of
 * the first channel. It also reports whether the videos are the channel shown.
 */
import { ShowRuleKey, ShowRuleService } from "../../core/config/show_rules.ts";
import { tryDecodeJsonMap } from "../../core/json/json_text.ts";
import { MainTabEvents } from "../../core/navigation/main_tab_events.ts";
import { Container } from "../../kit/container.ts";
import { ChannelsController } from "../channels/channels_controller.ts";
import {
  builtInChannels,
  type DiscoverChannel,
  discoverChannelKinds,
  readDiscoverChannels,
} from "./discover_channels.tsx";

/** The main tab 发现. */
export class DiscoverPageController extends ChannelsController<DiscoverChannel> {
  readonly path = "/discover";
  readonly kinds = discoverChannelKinds;
  protected readonly listId = "discoverPageConfig";
  protected readonly builtInChannels = builtInChannels;
  protected readonly readChannels = readDiscoverChannels;

  protected override onChannelShown(): void {
    // Emits false for any other channel too, so listeners also hear when the user leaves the
    // videos for one.
    MainTabEvents.videosShown.emit(this.channel?.rid === "homepage_video");
  }

  protected firstChannelId(channels: readonly DiscoverChannel[]): string {
    const rule = tryDecodeJsonMap(Container.find(ShowRuleService).contentOf(ShowRuleKey.homeChannel));
    // A rule that names a channel outside the list finds nothing, and the editors' choice counts.
    // Failing that, the empty text matches no id, which means the first channel.
    const named = channels.find(({ rid }) => rid === rule?.channel);
    return (named ?? channels.find(({ isChosen }) => isChosen))?.id ?? "";
  }
}
