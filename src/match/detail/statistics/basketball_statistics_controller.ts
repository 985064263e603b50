import { fetchBasketballMatchDetail } from "../basketball_match_detail.ts";
import { fetchBasketballInjuries } from "../injury/basketball_injury_models.ts";
import { RunningTabController } from "../running_tab_controller.ts";
import { fetchBasketballKeyData, fetchBasketballPlayerTechnic } from "./basketball_player_models.ts";

/** What the players and teams of a basketball match have done. Each card has a load of its own. */
export class BasketballStatisticsController extends RunningTabController {
  readonly detail = this.loadedBy(fetchBasketballMatchDetail);
  readonly keyData = this.loadedBy(fetchBasketballKeyData);
  readonly homeLines = this.loadedBy((id) => fetchBasketballPlayerTechnic(id, 1));
  readonly awayLines = this.loadedBy((id) => fetchBasketballPlayerTechnic(id, 2));
  readonly injuries = this.loadedBy(fetchBasketballInjuries);
}
