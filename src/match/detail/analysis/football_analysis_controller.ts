import { Controller } from "../../../kit/controller.ts";
import { Loaded } from "../../../ui/page_states/loaded.ts";
import { PullRefreshController } from "../../../ui/refresh_list/pull_refresh_controller.ts";
import { fetchMatchAnalysis } from "./analysis_models.ts";
import { fetchLeagueStanding } from "./standings_api.ts";

/** How both teams of a football match have done until now. */
export class FootballAnalysisController extends Controller {
  readonly analysis = this.own(
    new Loaded(
      () => fetchMatchAnalysis(this.matchId),
      () => this.notify(),
    ),
  );
  readonly standings = this.own(
    new Loaded(
      () => fetchLeagueStanding(this.matchId),
      () => this.notify(),
    ),
  );
  readonly refresher = new PullRefreshController({ onRefresh: () => this.load() });

  constructor(private readonly matchId: number) {
    super();
  }

  override onInit(): void {
    void this.load();
  }

  load(): Promise<boolean[]> {
    return Promise.all([this.analysis.refresh(), this.standings.refresh()]);
  }

  /** After nothing came. */
  startOver(): void {
    this.analysis.startOver();
    this.standings.startOver();
  }
}
