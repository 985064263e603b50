import { Session } from "../../core/session.ts";
import { Controller } from "../../kit/controller.ts";
import { LoadingState } from "../../ui/page_states/loading_state.ts";
import { PullRefreshController } from "../../ui/refresh_list/pull_refresh_controller.ts";
import { TabController } from "../../ui/tabs/tab_controller.ts";
import type { FocusLeagueTeamsModel } from "./focus_models.ts";
import { fetchTeamsForSelect } from "./follow_api.ts";
import { type FollowChange, TeamFollows, withChanges } from "./follows.ts";

/** All teams that can be followed, by their leagues. */
export class TeamPickerController extends Controller {
  loadState = LoadingState.loading;
  leagues: readonly FocusLeagueTeamsModel[] = [];
  tabs = new TabController(0);
  readonly refresher = new PullRefreshController({ onRefresh: () => this.load() });
  private readonly loads = this.latest();
  /** Since the last load began: its reply may be older. */
  private changes: FollowChange[] = [];

  override onInit(): void {
    this.own(TeamFollows.changes.on((change) => this.onFollowChanged(change)));
    this.own(Session.changes.on(() => this.load()));
    void this.load();
  }

  async load(): Promise<void> {
    this.changes = [];
    const reply = await this.loads.run(() => fetchTeamsForSelect());
    if (!reply) return;
    if (reply.success) this.show(reply.data ?? []);
    else if (this.leagues.length === 0) this.loadState = LoadingState.failure;
    this.notify();
  }

  startOver(): void {
    this.loadState = LoadingState.loading;
    this.notify();
    void this.load();
  }

  private show(leagues: readonly FocusLeagueTeamsModel[]): void {
    this.leagues = leagues.map((league) => ({
      ...league,
      teamList: withChanges(league.teamList, this.changes),
    }));
    if (leagues.length !== this.tabs.length) this.tabs = new TabController(leagues.length);
    this.loadState = leagues.length > 0 ? LoadingState.success : LoadingState.empty;
  }

  private onFollowChanged(change: FollowChange): void {
    this.changes.push(change);
    if (this.leagues.length > 0) this.show(this.leagues);
    this.notify();
  }
}
