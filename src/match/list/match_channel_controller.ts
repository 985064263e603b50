import type { ResourceConfigItem } from "../../core/config/resource_api.ts";
import { lastResourceList } from "../../core/config/resource_lists.ts";
import { isSameRecord } from "../../core/json/json_text.ts";
import { MatchSportsType } from "../../core/match_sports_type.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { showFailure } from "../../core/net/error_text.ts";
import { Controller } from "../../kit/controller.ts";
import { Analytics } from "../../platform/analytics.ts";
import { Loaded } from "../../ui/page_states/loaded.ts";
import { LoadingState } from "../../ui/page_states/loading_state.ts";
import { TabController } from "../../ui/tabs/tab_controller.ts";
import { fetchMatchLeagues } from "./match_api.ts";
import { channelsWith, type MatchChannelModel } from "./match_channels.ts";
import type { MatchSport } from "./match_sports.ts";
import { fetchChannels } from "./matches_ahead.ts";

/** The lists need the line for themselves first. */
const listsFirstMs = 1_000;

/** All channels of a sport. Each of them has a `MatchSubChannelController`. */
export class MatchChannelController extends Controller {
  loadState = LoadingState.loading;
  channels: readonly MatchChannelModel[] = [];
  tabs = new TabController(0);

  private level1Leagues: ReadonlySet<number> | null = null;
  /** What the editors have put together, at the last time until the server answers. */
  private readonly custom = this.own(
    new Loaded(
      () => fetchChannels(this.sport.customChannels),
      () => this.show(this.custom.data ?? []),
    ),
  );
  private shown: readonly ResourceConfigItem[] | null = null;

  constructor(readonly sport: MatchSport) {
    super();
  }

  override onInit(): void {
    const known = lastResourceList(this.sport.customChannels);
    if (known) {
      this.custom.setData(known);
      this.after(listsFirstMs, () => this.custom.load());
    } else void this.custom.load();
  }

  private show(custom: readonly ResourceConfigItem[]): void {
    if (this.shown && isSameRecord(custom, this.shown)) return;
    this.shown = custom;
    const selected = this.channels[this.tabs.index]?.id;
    this.channels = channelsWith(custom);
    const index = this.channels.findIndex(({ id }) => id === selected);
    this.tabs = new TabController(this.channels.length, index < 0 ? 1 : index);
    this.loadState = LoadingState.success;
    this.notify();
  }

  onTabChanged(index: number): void {
    const key = this.channels[index]!.title;
    Analytics.trackEvent("match_tab_click", `{channel:${this.sport.title} index: ${index}, key: ${key}}`);
    if (index === 0 && this.sport.id === MatchSportsType.football) void this.inviteToFollowTeams();
  }

  /** As long as he looks at the matches of his. */
  private async inviteToFollowTeams(): Promise<void> {
    const isStillHere = AppRouter.markPlace();
    const tip = await import("./team_follow_tip.ts").catch(() => null); // then it comes another time
    if (tip && isStillHere() && this.tabs.index === 0) await tip.showTeamFollowTip();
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
