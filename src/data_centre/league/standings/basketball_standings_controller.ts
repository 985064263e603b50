import { Controller } from "../../../kit/controller.ts";
import { Loaded } from "../../../ui/page_states/loaded.ts";
import { PullRefreshController } from "../../../ui/refresh_list/pull_refresh_controller.ts";
import type { BracketItemModel } from "../../bracket/basketball_items.ts";
import type { LoadSchedule } from "../../bracket/series_detail_dialog.tsx";
import type { BasketballRankModel } from "../basketball_models.ts";
import {
  fetchBasketballBracket,
  fetchBasketballLeagueSchedule,
  fetchBasketballRank,
} from "../league_data_api.ts";

/** The tables and the tree of a basketball season, which load side by side: one shows without the other. */
export class BasketballStandingsController extends Controller {
  readonly rank: Loaded<BasketballRankModel>;
  readonly bracket: Loaded<BracketItemModel[]>;
  readonly refresher = new PullRefreshController({ onRefresh: () => this.load() });
  /** Until both have answered for the first time; a second try for one of them leaves the other on the page. */
  isOpening = true;
  private schedule: ReturnType<LoadSchedule> | null = null;

  constructor(
    private readonly leagueId: number,
    private readonly seasonId: string,
  ) {
    super();
    const changed = () => this.notify();
    this.rank = this.own(new Loaded(() => fetchBasketballRank(leagueId, seasonId), changed));
    this.bracket = this.own(new Loaded(() => this.fetchBracket(), changed));
  }

  override onInit(): void {
    void this.load();
  }

  async load(): Promise<boolean[]> {
    const answers = await Promise.all([this.rank.refresh(), this.bracket.refresh()]);
    this.isOpening = false;
    this.notify();
    return answers;
  }

  /** Asked for by the first series that the user looks at, and kept for the others until the tree comes anew. */
  readonly loadSchedule: LoadSchedule = async () => {
    this.schedule ??= fetchBasketballLeagueSchedule(this.leagueId, this.seasonId);
    const reply = await this.schedule;
    if (!reply.success) this.schedule = null;
    return reply;
  };

  private fetchBracket() {
    this.schedule = null;
    return fetchBasketballBracket(this.leagueId, this.seasonId);
  }
}
