import { PageTrailService } from "../../../core/navigation/page_trail.ts";
import { PageType } from "../../../core/navigation/page_type.ts";
import { Controller } from "../../../kit/controller.ts";
import { LoadedPagesForUser } from "../../../ui/page_states/loaded_for_user.ts";
import type { ExpertPlanModel } from "../models/plan_models.ts";
import { fetchHotPlans } from "../plan_api.ts";

const freePlans = 5;

export class LatestPlanListController extends Controller {
  readonly plans = this.own(
    new LoadedPagesForUser<ExpertPlanModel>(
      (page) => fetchHotPlans({ searchType: freePlans, sportsId: this.sportsId }, page),
      () => this.notify(),
      { rowKey: ({ planId }) => planId },
    ),
  );

  constructor(private readonly sportsId: number | undefined) {
    super();
  }

  override onInit(): void {
    PageTrailService.recordPage(PageType.free, 0);
    void this.plans.load();
  }

  override onClose(): void {
    PageTrailService.leave(PageType.free, 0);
  }
}
