/*
 * Loads the free plans page by page through a feed that notifies this controller, and records the
 * page in the trail from init to close.
 */
import { PageTrailService } from "../../../core/navigation/page_trail.ts";
import { PageType } from "../../../core/navigation/page_type.ts";
import { Controller } from "../../../kit/controller.ts";
import { fetchFreePlans } from "../plan_api.ts";
import { PlanFeed } from "../plan_feed.ts";

export class LatestPlanListController extends Controller {
  readonly plans = this.own(
    new PlanFeed(
      (page) => fetchFreePlans(this.sportsId, page),
      () => this.notify(),
    ),
  );

  /**
   * Read inside the feed's callback, so not needed until a page is fetched.
   */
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
