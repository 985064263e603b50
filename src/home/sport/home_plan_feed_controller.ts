import { fetchMyFollowedExperts } from "../../account/follow/follow_api.ts";
import { ExpertFollows } from "../../account/follow/follows.ts";
import { AppConfigStore } from "../../core/config/config_store.ts";
import { MatchSportsType } from "../../core/match_sports_type.ts";
import { ApiResponse } from "../../core/net/api_response.ts";
import { NextTry } from "../../core/net/next_try.ts";
import { mayProposeInList, recordListProposalClosed } from "../../core/pop_ups/follow_history.ts";
import { PopupScheduler } from "../../core/pop_ups/popup_scheduler.ts";
import { Session } from "../../core/session.ts";
import type { ExpertIssueListModel } from "../../expert/plans/models/issue_models.ts";
import type { ExpertPlanModel } from "../../expert/plans/models/plan_models.ts";
import {
  fetchFollowedPlans,
  fetchFreePlans,
  fetchHotPlans,
  fetchIssueLists,
} from "../../expert/plans/plan_api.ts";
import { PlanFeed } from "../../expert/plans/plan_feed.ts";
import { SuggestedExperts } from "../../expert/suggested/suggested_experts.ts";
import { fetchSuggestedExperts } from "../../expert/suggested/suggested_experts_api.ts";
import { Container } from "../../kit/container.ts";
import { Controller } from "../../kit/controller.ts";
import { MutableDisposable } from "../../kit/disposable.ts";
import { showUnlessTold } from "../../kit/toast.ts";
import { Unasked } from "../../kit/unasked.ts";
import { LoadedForUser } from "../../ui/page_states/loaded_for_user.ts";
import { LoadingState } from "../../ui/page_states/loading_state.ts";
import type { PlanTab } from "./sport_channel_config.ts";

/** How the backend names the plan sheet that stands among plans. */
const sheetAmongPlans = 1;

/** So soon after the plans nobody reads them yet. */
const beforeReadingMs = 1_000;

/** A list of plans below the head of a sport: those of the experts whom the user follows, or what the editors choose. */
export class HomePlanFeedController extends Controller {
  readonly plans: PlanFeed;
  /** Whether the user follows any expert; null as long as nobody has asked. */
  followsAnybody: boolean | null = null;
  /** Plan sheets that the editors put among the plans. */
  readonly insertedSheets = this.own(
    new LoadedForUser<readonly ExpertIssueListModel[]>(
      () => fetchIssueLists(sheetAmongPlans),
      () => this.notify(),
    ),
  );
  /** A free plan that the editors put among them. */
  readonly insertedPlans = this.own(
    new LoadedForUser<readonly ExpertPlanModel[]>(
      () => fetchFreePlans(this.sportsId, 1, 1),
      () => this.notify(),
    ),
  );

  private readonly suggestions = this.own(new MutableDisposable<SuggestedExperts>());
  private readonly follows = this.own(new MutableDisposable());
  private readonly proposals = this.latest();
  private readonly nextProposal = this.own(new NextTry());
  /** Experts are to be proposed, and haven't come yet, or came too late: then they wait among the `suggestions`. */
  private isProposalOpen = false;
  /** When plans came for which the user had asked. */
  private shownAt = Number.NEGATIVE_INFINITY;
  /** What the editors put among the plans has come, or is on its way. */
  private hasInserts = false;

  constructor(
    private readonly sportsId: MatchSportsType,
    private readonly tab: PlanTab,
    /** Whether the user has this list before him. */
    private readonly isSeen: () => boolean,
  ) {
    super();
    const pageSize = this.isOfFollowed ? Number.POSITIVE_INFINITY : 1;
    this.plans = this.own(
      new PlanFeed(
        (page) => this.fetchPlans(page),
        () => this.onPlans(),
        { pageSize },
      ),
    );
  }

  get isOfFollowed(): boolean {
    return this.tab.id === 0;
  }

  /** A visitor follows nobody whom the app knows of. */
  get asksForLogin(): boolean {
    return this.isOfFollowed && !Session.isSignedIn;
  }

  /** Experts to follow, above the plans. */
  get suggested(): SuggestedExperts | undefined {
    return this.isProposalOpen ? undefined : this.choice;
  }

  private get choice(): SuggestedExperts | undefined {
    const experts = this.suggestions.value;
    return experts && experts.currentBatch.length > 0 ? experts : undefined;
  }

  override onInit(): void {
    if (!this.isOfFollowed) return;
    this.own(ExpertFollows.changes.on(() => this.onFollowed()));
    this.own(PopupScheduler.due.on((page) => page === "首页" && this.proposeExperts()));
    this.own(
      Session.whenUserLeaves(() => {
        this.proposals.cancel();
        this.nextProposal.clear();
        this.isProposalOpen = false;
        this.suggestions.clear();
      }),
    );
  }

  /** What the button of an empty list does. */
  async refreshEmptyList(): Promise<void> {
    if (!(await this.plans.refresh())) return showUnlessTold("刷新失败");
    if (this.plans.state !== LoadingState.empty) return;
    showUnlessTold(this.isOfFollowed && this.followsAnybody === false ? "暂无关注专家" : "暂无更多内容");
  }

  dismissSuggested(): void {
    void recordListProposalClosed();
    this.suggestions.clear();
    this.notify();
  }

  /** The user has gone elsewhere: what he wasn't proposed in time is there when he comes back. */
  onLeft(): void {
    if (this.isProposalOpen) void this.proposeExperts();
  }

  /** Several follows at once are one change. */
  private onFollowed(): void {
    this.follows.hold(this.after(0, () => Unasked.run(() => this.plans.reload())));
  }

  private async fetchPlans(page: number): Promise<ApiResponse<readonly ExpertPlanModel[]>> {
    if (page === 1) this.hasInserts = false; // they come anew with the plans around them
    if (!this.isOfFollowed) return fetchHotPlans({ ...this.tab.params, sportsId: this.sportsId }, page);
    if (!Session.isSignedIn) return ApiResponse.of([]);
    const reply = await fetchFollowedPlans(this.sportsId);
    if (!reply.success) return { ...reply, data: null };
    if (reply.data.rows.length > 0) this.followsAnybody = true;
    else {
      const experts = await fetchMyFollowedExperts(1, 1);
      if (experts.success) this.followsAnybody = experts.data.rows.length > 0;
    }
    return ApiResponse.of(reply.data.rows);
  }

  private onPlans(): void {
    this.notify();
    if (this.plans.state === LoadingState.loading) return;
    if (!Unasked.isRunning) this.shownAt = performance.now();
    if (!this.hasInserts && this.tab.params.insert === 1 && this.plans.rows.length > 0)
      void this.loadInserts();
    if (this.isOfFollowed && Session.isSignedIn) void this.proposeExperts();
  }

  private async loadInserts(): Promise<void> {
    this.hasInserts = true;
    const hasSheets = this.sportsId === MatchSportsType.football;
    const answers = await Promise.all([
      this.insertedPlans.refresh(),
      hasSheets ? this.insertedSheets.refresh() : true,
    ]);
    this.hasInserts = !answers.includes(false);
  }

  /** Experts above the plans would push them away under his finger. */
  private get isReading(): boolean {
    const hasPlans = this.plans.rows.length > 0;
    return hasPlans && this.isSeen() && performance.now() - this.shownAt > beforeReadingMs;
  }

  /** Who is choosing among some isn't given others. */
  private async proposeExperts(): Promise<void> {
    if (this.suggested) return;
    this.isProposalOpen = true;
    if (this.isReading) return;
    const isAnswered = this.choice !== undefined || (await this.loadSuggestions());
    if (!isAnswered || this.isReading || !mayProposeInList()) return;
    this.isProposalOpen = false;
    this.notify();
  }

  /** Says whether the backend has answered. */
  private async loadSuggestions(): Promise<boolean> {
    const fetch = Unasked.keep(fetchSuggestedExperts);
    const reply = await this.proposals.run(async (isNewest) => {
      await Container.find(AppConfigStore).untilThere(); // it says how often, and may come after the plans
      if (!isNewest() || !mayProposeInList()) return undefined;
      this.nextProposal.begin(() => this.proposeExperts());
      return fetch();
    });
    if (reply) this.nextProposal.end(reply);
    if (!reply?.success) return false;
    const experts = this.suggestions.hold(new SuggestedExperts(reply.data).init());
    experts.subscribe("", () => this.notify());
    return true;
  }
}
