import { Controller } from "../../kit/controller.ts";
import { openTeamPicker } from "../../pages/account_pages.ts";
import { Loaded } from "../../ui/page_states/loaded.ts";
import { LoadedPages } from "../../ui/page_states/loaded_pages.ts";
import { expertPageSize, fetchMyFollowedExperts, fetchMyFollowedTeams } from "./follow_api.ts";
import type { FollowItem } from "./follow_models.ts";
import { ExpertFollows, TeamFollows } from "./follows.ts";

/** The experts whom the user follows. Who is left stays in the list until the next load, to be followed again. */
export class MyFollowedExpertsController extends Controller {
  readonly experts = this.own(
    new LoadedPages<FollowItem>(
      (_page, before) => this.fetchAfter(before),
      () => this.notify(),
      { rowKey: ({ id }) => id, pageSize: expertPageSize },
    ),
  );

  override onInit(): void {
    void this.experts.load();
  }

  /** The backend's pages move up when experts are left, so those that are still followed tell which one comes next. */
  private fetchAfter(before: readonly FollowItem[]) {
    const followed = before.filter(({ id, focus }) => ExpertFollows.has(id, focus)).length;
    return fetchMyFollowedExperts(Math.floor(followed / expertPageSize) + 1);
  }
}

/** The teams that the user follows, which stay in the list like the experts. */
export class MyFollowedTeamsController extends Controller {
  readonly teams = this.own(new Loaded(fetchMyFollowedTeams, () => this.notify()));

  override onInit(): void {
    this.own(TeamFollows.changes.on(({ id, follows }) => follows && this.include(id)));
    void this.teams.load();
  }

  async openTeamPicker(): Promise<void> {
    if (await openTeamPicker()) await this.teams.load();
  }

  /** Who leaves the picker at once is here before the backend has answered. */
  private include(id: string): void {
    if (!this.teams.data?.some((team) => team.id === id)) void this.teams.load();
  }
}
