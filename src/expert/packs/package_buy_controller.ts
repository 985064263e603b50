import { CouponScene, fetchUsableCoupons } from "../../account/coupons/coupons_api.ts";
import { tryParseDateTime } from "../../core/date_time.ts";
import { Session } from "../../core/session.ts";
import { Controller } from "../../kit/controller.ts";
import { LoadedForUser } from "../../ui/page_states/loaded_for_user.ts";
import { BoughtContent } from "../plans/bought_content.ts";
import type { ExpertPackModel } from "../plans/models/pack_models.ts";
import { packDetail } from "../plans/plan_api.ts";
import { chooseCoupon, noCoupons } from "../plans/sale_terms.ts";
import type { PackArguments } from "./pack_detail_controller.ts";
import { defaultTerm, type PackTerm, packTerms } from "./pack_terms.ts";

/** Sells one pack. How it is paid stands in `package_purchase.tsx`. */
export class PackageBuyController extends Controller {
  readonly loaded = this.own(
    new LoadedForUser(
      () => packDetail(this.args.packId),
      () => this.onPackLoaded(),
    ),
  );
  coupons = noCoupons;
  couponsLoaded: Promise<void> = Promise.resolve();
  /** One tap is one order, whichever button it was on. */
  readonly purchases = this.single();

  private chosenNumber: number | null = null;
  private readonly couponLoads = this.latest();

  constructor(
    readonly args: PackArguments,
    /** Closes the page, which answers that the pack was bought. */
    readonly finish: () => void,
  ) {
    super();
  }

  get pack(): ExpertPackModel | null {
    return this.loaded.data;
  }

  /** What the user has chosen stays, also when the pack is loaded again. */
  get term(): PackTerm | undefined {
    const { pack } = this;
    if (!pack) return undefined;
    return packTerms(pack).find(({ number }) => number === this.chosenNumber) ?? defaultTerm(pack);
  }

  /** When the gifts for buying again are over, in epoch milliseconds. */
  get renewalEnd(): number {
    return tryParseDateTime(this.pack?.payAgainTime)?.getTime() ?? 0;
  }

  override onInit(): void {
    // The same pack may be open twice, one page above the other.
    this.own(BoughtContent.changes.on(() => !this.purchases.isRunning && this.loaded.load()));
    void this.loaded.load();
  }

  selectTerm(number: number): void {
    this.chosenNumber = number;
    this.couponsLoaded = this.loadCoupons();
    this.notify();
  }

  private onPackLoaded(): void {
    this.couponsLoaded = this.loadCoupons();
    this.notify();
  }

  /** Those for another duration are void. */
  private async loadCoupons(): Promise<void> {
    const { pack, term } = this;
    this.coupons = noCoupons;
    const reply = await this.couponLoads.run(async () =>
      pack && term && term.price > 0 && Session.isSignedIn
        ? fetchUsableCoupons({
            otherId: pack.expertId,
            shopId: String(pack.id),
            scene: CouponScene.pack,
            gold: term.price,
          })
        : null,
    );
    if (reply === undefined) return;
    this.coupons = chooseCoupon(reply?.data ?? []);
    this.notify();
  }
}
