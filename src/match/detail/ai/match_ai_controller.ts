/*
 * Holds the AI modules of a match and carries out the taps on their cards. Each load ends in a
 * callback that picks the plan module and the advantage module out of the reply and notifies the
 * views. The actions open a web page, open the VIP centre or use a free unlock, and then load
 * again, because what the user may see can have changed meanwhile. They first see to it that the
 * user is signed in, and buying also checks whether the sign-in has made it needless.
 */
import { EnvConfig } from "../../../core/environment/env_config.ts";
import { AppRouter } from "../../../core/navigation/app_router.ts";
import { envelopeMessageOr, showFailure } from "../../../core/net/error_text.ts";
import { Session } from "../../../core/session.ts";
import { type AiModuleModel, AiModuleType, hasPlayStats } from "../../../expert/plans/models/ai_models.ts";
import { Controller } from "../../../kit/controller.ts";
import { showToastMessage } from "../../../kit/toast.ts";
import { openVipCentre } from "../../../pages/vip_pages.ts";
import { openWebPage } from "../../../pages/web_pages.ts";
import { showLoadingWhile } from "../../../ui/overlay/loading_overlay.tsx";
import { LoadedForUser } from "../../../ui/page_states/loaded_for_user.ts";
import { LoadingState } from "../../../ui/page_states/loading_state.ts";
import { decorateH5UrlHideNavi, withMembers } from "../../../web/h5_address.ts";
import { AiApi } from "./ai_api.ts";
import type { VipAction } from "./vip_offer.ts";

const ownTitleBar = "hideNavi=1&stateStyle=1";

/** How the experts lean about a match, and what the model has found. Both are sold on pages of the web. */
export class MatchAiController extends Controller {
  readonly modules = this.own(
    new LoadedForUser(
      () => AiApi.fetchMatchAi(this.matchId),
      () => this.onLoaded(),
    ),
  );
  /**
   * Both modules are written only in onLoaded. They are null until a reply brings them, and again
   * when the loaded data is gone.
   */
  planModule: AiModuleModel | null = null;
  advantageModule: AiModuleModel | null = null;
  /**
   * Keeps a double tap from using two unlocks: while one run is under way, another makes no
   * request.
   */
  private readonly unlocks = this.single();

  constructor(private readonly matchId: number) {
    super();
  }

  /**
   * A module in hand counts as success even while a later load runs or after it has failed. With
   * neither module, a successful load means empty, and otherwise the loader's own state holds.
   */
  get state(): LoadingState {
    if (this.planModule || this.advantageModule) return LoadingState.success;
    return this.modules.state === LoadingState.success ? LoadingState.empty : this.modules.state;
  }

  get isPlanModuleOpen(): boolean {
    return hasPlayStats(this.planModule?.view ?? null);
  }

  get isAdvantageModuleOpen(): boolean {
    return this.advantageModule?.view?.isOpen === 1;
  }

  /**
   * An empty name falls back too, not just a missing one.
   */
  get advantageModelName(): string {
    return this.advantageModule?.view?.aiIndexName || "优势模型";
  }

  override onInit(): void {
    void this.modules.load();
  }

  /**
   * Goes through sell, unlike openPlanDistributionForItem, which opens typePath without asking
   * whether the module is open.
   */
  openPlanDistribution(): Promise<void> {
    return this.sell(this.planModule?.typeOrderPath, "方案分布", () => this.isPlanModuleOpen);
  }

  openPlanDistributionForItem(): Promise<void> {
    return this.openPage(this.planModule?.typePath, "方案分布", decorateH5UrlHideNavi);
  }

  openAdvantageModelPay(): Promise<void> {
    return this.sell(this.advantageModule?.buyPath, "付款", () => this.isAdvantageModuleOpen);
  }

  openAdvantageModelMore(): Promise<void> {
    return this.openPage(this.advantageModule?.typePath, this.advantageModelName, (address) =>
      withMembers(address, ownTitleBar),
    );
  }

  /**
   * Here typeOrderPath leads to the detail of an open module and buyPath to payment, whereas for
   * the plan module typeOrderPath is the way to buy.
   */
  openAdvantageModelDetail(): Promise<void> {
    return this.openPage(this.advantageModule?.typeOrderPath, this.advantageModelName, (address) =>
      withMembers(address, `matchId=${this.matchId}`),
    );
  }

  /**
   * A visitor's tap ends with the sign-in, since the offer he tapped was made before his own
   * membership was known.
   */
  async onVipAction(action: VipAction): Promise<void> {
    if (await this.askVisitorToSignIn()) return;
    if (action === "unlock") await this.unlockWithVip();
    else {
      await openVipCentre();
      await this.modules.load();
    }
  }

  /** A reply may be lost after the free unlock was used: what holds is what the match shows then. */
  private async unlockWithVip(): Promise<void> {
    await this.unlocks.run(async () => {
      // The module is there, because the unlock button is drawn from it.
      const reply = await showLoadingWhile(AiApi.unlockWithVip(this.planModule!.aiId));
      await showLoadingWhile(this.modules.load());
      // Either a positive reply or an open module after the load counts as success. If the load
      // worked and the match is still locked, the fallback text is plainly that unlocking failed;
      // if it didn't, the reply's own message goes first, which becomes the network error when
      // both requests are lost.
      if (reply.data || this.isPlanModuleOpen) showToastMessage("解锁成功");
      else showFailure(reply, this.modules.isCurrent ? "解锁失败" : envelopeMessageOr(reply, "解锁失败"));
    });
  }

  /** A visitor who signs in may have it already, and then sees it here. */
  private async sell(path: string | undefined, title: string, isOpen: () => boolean): Promise<void> {
    if (!path) return;
    // Taken before the sign-in, so that it can tell afterwards whether the user is still at the
    // place where he tapped.
    const isStillHere = AppRouter.markPlaceForPage();
    // Only a visitor takes this way round. It stops if he didn't sign in, if the module turns out
    // to be open for him, or if he has moved on; otherwise the page to buy opens after all.
    if (await this.askVisitorToSignIn()) {
      if (!Session.isSignedIn) return;
      await showLoadingWhile(this.modules.load());
      if (isOpen() || !isStillHere()) return;
    }
    await this.openPage(path, title);
  }

  private async openPage(
    path: string | undefined,
    title: string,
    decorate = (address: string) => address,
  ): Promise<void> {
    // Covers the taps that don't come through sell; without a path nobody is asked to sign in.
    if (!path || !(await Session.ensureLoggedIn())) return;
    await openWebPage({ url: decorate(EnvConfig.newWebBase + path), title });
    await this.modules.load();
  }

  /** True when there was one to ask, whatever he has answered: once he has signed in, everything here loads anew. */
  private async askVisitorToSignIn(): Promise<boolean> {
    // An expired session counts as a visitor's, though it is still there.
    const isVisitor = !Session.isSignedIn || Session.hasExpired;
    if (isVisitor) await Session.ensureLoggedIn();
    return isVisitor;
  }

  /** A module that a reply leaves out stays as it was. */
  private onLoaded(): void {
    const { data } = this.modules;
    // When a type comes twice in a reply, the last one wins.
    const latest = (wanted: number) => data?.findLast(({ type }) => type === wanted);
    // Without data both modules become null, so nothing of the previous user remains. With data
    // that lacks one type, the module from before is kept.
    this.planModule = latest(AiModuleType.planDistribution) ?? (data && this.planModule);
    this.advantageModule = latest(AiModuleType.advantageModel) ?? (data && this.advantageModule);
    this.notify();
  }
}
