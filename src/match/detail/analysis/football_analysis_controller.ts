import { RunningTabController } from "../running_tab_controller.ts";
import { fetchMatchAnalysis } from "./analysis_models.ts";
import { fetchLeagueStanding } from "./standings_api.ts";

/** How both teams of a football match have done until now. */
export class FootballAnalysisController extends RunningTabController {
  readonly standings = this.loadedBy(fetchLeagueStanding);
  readonly analysis = this.loadedBy(fetchMatchAnalysis);
}
