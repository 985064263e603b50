import { Controller } from "../../kit/controller.ts";
import { LoadedForUser } from "../../ui/page_states/loaded_for_user.ts";
import { TabController } from "../../ui/tabs/tab_controller.ts";
import type { FocusLeagueTeamsModel } from "./focus_models.ts";
import { fetchTeamsForSelect } from "./follow_api.ts";
import { type FollowChange, TeamFollows, withChange } from "./follows.ts";

/** All teams that can be followed, by their leagues. */
export class TeamPickerController extends Controller {
  tabs = new TabController(0);
  readonly leagues = this.own(new LoadedForUser(fetchTeamsForSelect, () => this.onLeagues()));

  override onInit(): void {
    const { leagues } = this;
    this.own(TeamFollows.changes.on((change) => leagues.change((all) => withTeamChange(all, change))));
    void leagues.load();
  }

  private onLeagues(): void {
    const count = this.leagues.data?.length ?? 0;
    if (count !== this.tabs.length) this.tabs = new TabController(count);
    this.notify();
  }
}

const withTeamChange = (leagues: readonly FocusLeagueTeamsModel[], change: FollowChange) =>
  leagues.map((league) => ({ ...league, teamList: withChange(league.teamList, change) }));
