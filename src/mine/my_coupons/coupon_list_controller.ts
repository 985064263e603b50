/*
 * Holds the coupons of one status, which come from its own request or from a list that the user
 * service announces. The callback of Loaded passes their number back to the service.
 */
import type { CouponModel } from "../../account/coupons/coupon_models.ts";
import { type CouponListStatus, loadMyCoupons } from "../../account/coupons/coupons_api.ts";
import { UserService } from "../../account/user_service.ts";
import { Container } from "../../kit/container.ts";
import { Controller } from "../../kit/controller.ts";
import { Loaded } from "../../ui/page_states/loaded.ts";

/** The coupons that are still to be used, or the others. Their number stands in the tab. */
export class CouponListController extends Controller {
  /**
   * Both callbacks run later, when the constructor has set status and the field below has its
   * service.
   */
  readonly coupons = this.own(
    new Loaded<CouponModel[]>(
      () => loadMyCoupons(this.status),
      () => this.onLoaded(),
    ),
  );

  private readonly users = Container.find(UserService);

  constructor(readonly status: CouponListStatus) {
    super();
  }

  override onInit(): void {
    // Lists of either status are announced here; without the check the other tab's coupons would
    // replace these.
    this.own(
      this.users.couponLists.on(
        ({ status, coupons }) => status === this.status && this.coupons.setData(coupons),
      ),
    );
    void this.coupons.load();
  }

  private onLoaded(): void {
    const { data } = this.coupons;
    // An empty list is truthy and reports 0. Without data the old number stays.
    if (data) this.users.setCouponCount(this.status, data.length);
    this.notify();
  }
}
