import type { ApiResponse } from "../../../core/net/api_response.ts";
import { Controller } from "../../../kit/controller.ts";
import { KeptCurrent } from "../../../ui/kept_current.ts";
import { Loaded } from "../../../ui/page_states/loaded.ts";
import { PullRefreshController } from "../../../ui/refresh_list/pull_refresh_controller.ts";
import { fetchBasketballMatchDetail } from "../basketball_match_detail.ts";
import type { MatchDetailController } from "../match_detail_controller.ts";
import {
  fetchBasketballInjuries,
  fetchBasketballKeyData,
  fetchBasketballPlayerTechnic,
} from "./basketball_player_models.ts";

/** What the players and teams of a basketball match have done. Each card has a load of its own. */
export class BasketballStatisticsController extends Controller {
  readonly detail = this.loadedBy(fetchBasketballMatchDetail);
  readonly keyData = this.loadedBy(fetchBasketballKeyData);
  readonly homeLines = this.loadedBy((id) => fetchBasketballPlayerTechnic(id, 1));
  readonly awayLines = this.loadedBy((id) => fetchBasketballPlayerTechnic(id, 2));
  readonly injuries = this.loadedBy(fetchBasketballInjuries);
  readonly parts = [this.detail, this.keyData, this.homeLines, this.awayLines, this.injuries];
  readonly current = this.own(new KeptCurrent(() => this.load()));
  readonly refresher = new PullRefreshController({
    onRefresh: () => Promise.all([this.match.load({ refreshOnly: true }), this.load()]),
  });

  constructor(readonly match: MatchDetailController) {
    super();
  }

  override onInit(): void {
    void this.load();
  }

  async load(): Promise<void> {
    await Promise.all(this.parts.map((part) => part.load()));
  }

  /** After nothing came. */
  startOver(): void {
    for (const part of this.parts) part.startOver();
  }

  private loadedBy<T>(fetch: (matchId: number) => Promise<ApiResponse<T>>): Loaded<T> {
    return this.own(
      new Loaded(
        () => fetch(this.match.matchId),
        () => this.notify(),
      ),
    );
  }
}
