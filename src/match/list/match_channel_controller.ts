import type { ResourceConfigItem } from "../../core/config/resource_api.ts";
import { lastResourceList } from "../../core/config/resource_lists.ts";
import { isSameRecord } from "../../core/json/json_text.ts";
import { MatchSportsType } from "../../core/match_sports_type.ts";
import { showFailure } from "../../core/net/error_text.ts";
import { Controller } from "../../kit/controller.ts";
import { Analytics } from "../../platform/analytics.ts";
import { LoadingState } from "../../ui/page_states/loading_state.ts";
import { TabController } from "../../ui/tabs/tab_controller.ts";
import { fetchMatchLeagues } from "./match_api.ts";
import { channelsWith, type MatchChannelModel } from "./match_channels.ts";
import type { MatchSport } from "./match_sports.ts";
import { fetchChannels } from "./matches_ahead.ts";
import { showTeamFollowTip } from "./team_follow_tip.ts";

/** The lists need the line for themselves first. */
const listsFirstMs = 1_000;

/** All channels of a sport; each of them is a `MatchSubChannelController`. */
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
    const known = lastResourceList(this.sport.customChannels);
    if (known) {
      this.show(known);
      this.after(listsFirstMs, () => this.loadChannels(known));
    } else void this.loadChannels(null);
  }

  /** The editors' channels of the last time serve until the new ones have come, and when they don't. */
  private async loadChannels(known: readonly ResourceConfigItem[] | null): Promise<void> {
    const reply = await this.loads.run(() => fetchChannels(this.sport.customChannels));
    if (!reply) return; // the page is gone
    const current = reply.data ?? known ?? [];
    if (!known || !isSameRecord(current, known)) this.show(current);
  }

  private show(entries: readonly ResourceConfigItem[]): void {
    const selected = this.channels[this.tabs.index]?.id;
    this.channels = channelsWith(entries);
    const index = this.channels.findIndex(({ id }) => id === selected);
    this.tabs = new TabController(this.channels.length, index < 0 ? 1 : index);
    this.loadState = LoadingState.success;
    this.notify();
  }

  onTabChanged(index: number): void {
    const key = this.channels[index]!.title;
    Analytics.trackEvent("match_tab_click", `{channel:${this.sport.title} index: ${index}, key: ${key}}`);
    if (index === 0 && this.sport.id === MatchSportsType.football)
      void showTeamFollowTip(() => this.tabs.index === 0);
  }

  /** The ids of the leagues of the first level; null when they can't be loaded. */
  async loadLeagues(): Promise<ReadonlySet<number> | null> {
    if (!this.level1Leagues) {
      const reply = await fetchMatchLeagues(this.sport.id);
      if (reply.data) this.level1Leagues = new Set(reply.data.level1List.map(({ leagueId }) => leagueId));
      else showFailure(reply);
    }
    return this.level1Leagues;
  }
}
