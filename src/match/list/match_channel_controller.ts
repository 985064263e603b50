import { ResourceApi } from "../../core/config/resource_api.ts";
import { Controller } from "../../kit/controller.ts";
import { Analytics } from "../../platform/analytics.ts";
import { LoadingState } from "../../ui/page_states/loading_state.ts";
import { TabController } from "../../ui/tabs/tab_controller.ts";
import { fetchMatchLeagues } from "./match_api.ts";
import { channelsWith, type MatchChannelModel } from "./match_channels.ts";
import type { MatchSport } from "./match_sports.ts";

/** The channels of one sport. */
export class MatchChannelController extends Controller {
  loadState = LoadingState.loading;
  channels: readonly MatchChannelModel[] = [];
  tabs = new TabController(0);

  private level1Leagues: ReadonlySet<number> | null = null;
  private readonly loads = this.latest();

  constructor(readonly sport: MatchSport) {
    super();
  }

  override onInit(): void {
    void this.loadChannels();
  }

  /** The editors' channels stand behind 关注, and the first of them is shown. Without them it is 全部. */
  async loadChannels(): Promise<void> {
    const entries = await this.loads.run(() => ResourceApi.fetchList(this.sport.customChannels));
    if (entries === undefined) return;
    this.channels = channelsWith((entries ?? []).filter(({ title, content }) => title && content));
    this.tabs = new TabController(this.channels.length, 1);
    this.loadState = LoadingState.success;
    this.notify("match_main_channel");
  }

  onTabChanged(index: number): void {
    const key = this.channels[index]!.title;
    Analytics.trackEvent("match_tab_click", `{channel:${this.sport.title} index: ${index}, key: ${key}}`);
  }

  /** The ids of the leagues of the first level; null when they can't be loaded. */
  async loadLeagues(): Promise<ReadonlySet<number> | null> {
    if (!this.level1Leagues) {
      const { data } = await fetchMatchLeagues(this.sport.id);
      if (data) this.level1Leagues = new Set(data.level1List.map(({ leagueId }) => leagueId));
    }
    return this.level1Leagues;
  }
}
