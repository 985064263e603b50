import { AppConfigStore } from "../../../core/config/config_store.ts";
import { Wanted } from "../../../core/net/wanted.ts";
import type { ExpertPlanModel } from "../../../expert/plans/models/plan_models.ts";
import { Container } from "../../../kit/container.ts";
import { Controller } from "../../../kit/controller.ts";
import { Emitter } from "../../../kit/emitter.ts";
import { KeptCurrent } from "../../../ui/kept_current.ts";
import type { LoadedPages } from "../../../ui/page_states/loaded_pages.ts";
import { LoadedPagesForUser } from "../../../ui/page_states/loaded_pages_for_user.ts";
import { LoadingState } from "../../../ui/page_states/loading_state.ts";
import { TabController } from "../../../ui/tabs/tab_controller.ts";
import type { MatchDetailController } from "../match_detail_controller.ts";
import { fetchKindWithPlans, fetchMatchPlans, type MatchOfPlans, PlanType } from "./match_plan_api.ts";

export interface PlanListTab {
  title: string;
  type: PlanType;
}

const planListTabs: readonly PlanListTab[] = [
  { title: "热门", type: PlanType.hot },
  { title: "VIP", type: PlanType.vip },
  { title: "合集", type: PlanType.union },
  { title: "免费", type: PlanType.free },
  { title: "回报", type: PlanType.back },
  { title: "连红", type: PlanType.red },
];

/** In this order they are shown first when there are no hot plans. */
const substitutes = [PlanType.union, PlanType.free];

/** The plans for a match: a list for each kind, which loads when the kind is selected. */
export class MatchPlanController extends Controller {
  readonly kinds = planListTabs.filter(
    ({ type }) => type !== PlanType.vip || Container.find(AppConfigStore).isVipConfigOn,
  );
  readonly tabController = new TabController(this.kinds.length);
  /** At the place of their kind. */
  readonly lists = this.kinds.map(({ type }) => this.listOf(type));
  /** The user has pulled a list, or tries again: what stands above it comes anew as well. */
  readonly refreshes = new Emitter();
  /** What was on sale no longer is once the match has begun, and open to everybody when it is over. */
  readonly current = this.own(new KeptCurrent(() => this.selected.reload()));
  /** It is still open which kind is shown first. */
  private isChoosing = true;
  /** The one that is when there are no hot plans: null without any, undefined until that is known. */
  private substitute: PlanType | null | undefined;
  private isSearchLost = false;
  private readonly search = this.own(
    new Wanted(
      () => fetchKindWithPlans(substitutes, this.match),
      (type) => {
        this.substitute = type;
        this.onChange();
      },
      () => {
        this.isSearchLost = true;
        this.notify();
      },
    ),
  );

  constructor(private readonly match: MatchOfPlans & Pick<MatchDetailController, "countdownEnds">) {
    super();
  }

  get selected(): LoadedPages<ExpertPlanModel> {
    return this.lists[this.tabController.index]!;
  }

  /** A first list has come, or could not be loaded. */
  get hasLoaded(): boolean {
    return this.lists.some(({ state }) => state !== LoadingState.loading);
  }

  override onInit(): void {
    this.own(this.tabController.changes.on(() => this.onSelected()));
    this.own(this.match.countdownEnds.on(() => this.selected.reload()));
    void this.search.load();
    void this.selected.load();
  }

  stateOf(list: LoadedPages<ExpertPlanModel>): LoadingState {
    if (!this.isChoosing || list.state !== LoadingState.empty) return list.state;
    return this.isSearchLost ? LoadingState.failure : LoadingState.loading;
  }

  retry(list: LoadedPages<ExpertPlanModel>): void {
    this.isSearchLost = false;
    list.startOver();
    this.renewRest();
  }

  /** What comes anew with a list for which the user asks. */
  private renewRest(): void {
    this.refreshes.emit();
    if (this.isChoosing) void this.search.load();
  }

  private onChange(): void {
    if (this.isChoosing) this.chooseKind();
    this.notify();
  }

  /** Who has tapped a kind meanwhile stays there. */
  private chooseKind(): void {
    const { state } = this.selected;
    const isEmpty = state === LoadingState.empty && this.substitute !== undefined;
    this.isChoosing = state !== LoadingState.success && !isEmpty;
    if (isEmpty) this.tabController.select(this.kinds.findIndex(({ type }) => type === this.substitute));
  }

  private onSelected(): void {
    this.isChoosing = false;
    this.notify();
    void this.selected.reload();
  }

  private listOf(type: PlanType): LoadedPages<ExpertPlanModel> {
    return this.own(
      new LoadedPagesForUser<ExpertPlanModel>(
        (page) => fetchMatchPlans(type, this.match, page),
        () => this.onChange(),
        { rowKey: ({ planId }) => planId, onPull: () => this.renewRest() },
      ),
    );
  }
}
