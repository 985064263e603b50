/*
 * Holds the pack for its page and leads from there to the purchase, the expert's home and the
 * service chat. The record is loaded when the page opens, after a purchase made here, and when
 * another place reports one. Each finished load passes the pack on to the shared record of bought
 * content and then notifies the page.
 */
import { AppRouter } from "../../core/navigation/app_router.ts";
import { Session } from "../../core/session.ts";
import { Controller } from "../../kit/controller.ts";
import { Unasked } from "../../kit/unasked.ts";
import { openServiceChat } from "../../pages/chat_pages.ts";
import { openExpert } from "../../pages/expert_pages.ts";
import { openPackPurchase, type PackArguments } from "../../pages/plan_pages.ts";
import { LoadedForUser } from "../../ui/page_states/loaded_for_user.ts";
import { ExpertHomeTab } from "../home/expert_home_tabs.ts";
import { ActivityAlertViewType, showExpertActivityAlert } from "../plans/activity_alert/expert_activity.tsx";
import { BoughtContent } from "../plans/bought_content.ts";
import type { ExpertPackModel } from "../plans/models/pack_models.ts";
import { packDetail } from "../plans/plan_api.ts";

/** The page of a pack that has updates of its own. */
export class PackDetailController extends Controller {
  /**
   * The callback runs after a load and may find no pack, which is why onLoaded checks for one.
   */
  readonly loaded = this.own(
    new LoadedForUser(
      () => packDetail(this.args.packId),
      () => this.onLoaded(),
    ),
  );
  /**
   * Runs openPurchase; while it is busy, the listener in onInit holds back, because openPurchase
   * loads the pack itself once the purchase page has closed.
   */
  private readonly purchases = this.single();

  constructor(private readonly args: Required<PackArguments>) {
    super();
  }

  get pack(): ExpertPackModel | null {
    return this.loaded.data;
  }

  override onInit(): void {
    // The same pack may be open twice, one page above the other.
    this.own(BoughtContent.purchases.on(() => !this.purchases.isRunning && this.loaded.load()));
    void this.loaded.load();
  }

  /** Who was sent here to buy something stays here. */
  openExpertHome(): void {
    if (this.pack?.expertId && Object.keys(this.args.buyParams).length === 0)
      void openExpert({ expertId: this.pack.expertId, index: ExpertHomeTab.packs });
  }

  openServiceChat(): void {
    const { pack } = this;
    // Can be called before the first load has ended, when there is no service to talk to yet.
    if (!pack) return;
    void openServiceChat({
      serviceId: pack.csServiceId,
      pageTitle: pack.expertName,
      from: "expertPack",
      sourceData: String(pack.id),
    });
  }

  async openPurchase(): Promise<void> {
    await this.purchases.run(async () => {
      if (!(await Session.ensureLoggedIn())) return;
      // Marked after the login and before the purchase page opens, so that the place to come back
      // to is this one.
      const isStillHere = AppRouter.markPlace();
      const isBought = await openPackPurchase(this.args);
      await this.loaded.load();
      // Read after the load, since the record from before the purchase may differ in what it says
      // about the activity.
      const { pack } = this;
      // The place is checked when the 100 ms are over, not before: a user who has moved on
      // meanwhile gets no alert over another page.
      if (isBought && pack?.kefuPop) this.after(100, () => isStillHere() && this.showActivity(pack));
    });
  }

  private onLoaded(): void {
    if (this.pack) BoughtContent.learnPack(this.pack);
    this.notify();
  }

  private showActivity({ expertId, id }: ExpertPackModel): void {
    void Unasked.run(() => showExpertActivityAlert({ expertId, id, kind: ActivityAlertViewType.pack }));
  }
}
