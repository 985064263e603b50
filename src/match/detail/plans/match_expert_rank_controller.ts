import { ShowRuleKey, ShowRuleService } from "../../../core/config/show_rules.ts";
import { type ExpertRankItemModel, fetchLeagueRank, LeagueRankType } from "../../../expert/rank/rank_api.ts";
import { Container } from "../../../kit/container.ts";
import { Controller } from "../../../kit/controller.ts";
import { disposable } from "../../../kit/disposable.ts";
import { Loaded } from "../../../ui/page_states/loaded.ts";
import { LoadingState } from "../../../ui/page_states/loading_state.ts";
import type { MatchAiController } from "../ai/match_ai_controller.ts";
import type { MatchDetailController } from "../match_detail_controller.ts";
import type { MatchPlanController } from "./match_plan_controller.ts";

/** What stands above the plans for a football match: the experts who know its league best, and how all of them lean. */
export class MatchExpertRankTabController extends Controller {
  readonly ranking = this.own(
    new Loaded(
      () => fetchLeagueRank(this.match.sport, LeagueRankType.hits, this.leagueId),
      () => this.notify(),
    ),
  );

  constructor(
    readonly match: MatchDetailController,
    readonly ai: MatchAiController,
    private readonly plans: MatchPlanController,
  ) {
    super();
  }

  get leagueId(): number {
    return this.match.head?.baseInfo?.leagueId ?? 0;
  }

  /** As many as there is room for; none when the editors want no rankings. */
  get experts(): readonly ExpertRankItemModel[] {
    if (!Container.find(ShowRuleService).flag(ShowRuleKey.rankings)) return [];
    return (this.ranking.data ?? []).slice(0, this.ai.planModule ? 3 : 5);
  }

  get hasContent(): boolean {
    return this.experts.length > 0 || this.ai.planModule !== null;
  }

  /** Something that it may show is on its way for the first time. */
  get isLoading(): boolean {
    return [this.ranking.state, this.ai.state].includes(LoadingState.loading);
  }

  override onInit(): void {
    this.own(
      this.plans.refreshes.on(() => {
        void this.ranking.load();
        void this.ai.modules.load();
      }),
    );
    this.own(disposable(Container.find(ShowRuleService).subscribe("", () => this.notify())));
    void this.ranking.load();
  }
}
