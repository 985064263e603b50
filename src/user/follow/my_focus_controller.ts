import { Session } from "../../core/session.ts";
import { Controller } from "../../kit/controller.ts";
import { openTeamPicker } from "../../pages/account_pages.ts";
import { LoadingState } from "../../ui/page_states/loading_state.ts";
import { PullRefreshController } from "../../ui/refresh_list/pull_refresh_controller.ts";
import type { FocusItem } from "./focus_models.ts";
import { expertPageSize, fetchMyFocusExperts, fetchMyFocusTeams } from "./follow_api.ts";
import { ExpertFollows, type FollowChange, type Follows, TeamFollows, withChanges } from "./follows.ts";

/** What the user follows of one kind. What is left stays in the list until the next load, to be followed again. */
abstract class MyFocusController extends Controller {
  loadState = LoadingState.loading;
  items: readonly FocusItem[] = [];
  abstract readonly refresher: PullRefreshController;
  protected readonly loads = this.latest();
  /** Since the last load began: its reply may be older. */
  private changes: FollowChange[] = [];

  constructor(readonly follows: Follows) {
    super();
  }

  /** Null when it failed. */
  protected abstract fetch(): Promise<readonly FocusItem[] | null>;

  override onInit(): void {
    this.own(this.follows.changes.on((change) => this.onFollowChanged(change)));
    this.own(Session.changes.on(() => this.startOver()));
    void this.load();
  }

  async load(): Promise<void> {
    this.changes = [];
    const items = await this.loads.run(async () => (Session.isSignedIn ? this.fetch() : []));
    if (items) this.show(items);
    else if (items === null && this.items.length === 0) this.setState(LoadingState.failure);
  }

  /** Forgets what is shown and loads the list as if for the first time. */
  startOver(): void {
    this.items = [];
    this.setState(LoadingState.loading);
    void this.load();
  }

  protected show(items: readonly FocusItem[]): void {
    this.items = withChanges(items, this.changes);
    this.setState(items.length > 0 ? LoadingState.success : LoadingState.empty);
  }

  private onFollowChanged(change: FollowChange): void {
    this.changes.push(change);
    if (this.items.length > 0) this.show(this.items);
  }

  private setState(state: LoadingState): void {
    this.loadState = state;
    this.notify();
  }
}

export class MyFocusExpertController extends MyFocusController {
  readonly refresher = new PullRefreshController({
    onRefresh: () => this.load(),
    onLoadMore: () => this.loadMore(),
  });

  constructor() {
    super(ExpertFollows);
  }

  protected async fetch(page = 1): Promise<readonly FocusItem[] | null> {
    const { success, data } = await fetchMyFocusExperts(page);
    return success ? (data?.rows ?? []) : null;
  }

  /** The backend's pages move up when experts are left, so those that are still followed tell which one comes next. */
  private async loadMore(): Promise<void> {
    const followed = this.items.filter(({ focus }) => focus === 1).length;
    const items = await this.loads.run(() => this.fetch(Math.floor(followed / expertPageSize) + 1));
    if (items === undefined) return;
    const known = new Set(this.items.map(({ id }) => id));
    const more = items?.filter(({ id }) => !known.has(id)) ?? [];
    if (more.length > 0) this.show([...this.items, ...more]);
    else this.refresher.setFooter(items ? "noMore" : "failed");
  }
}

export class MyFocusTeamController extends MyFocusController {
  readonly refresher = new PullRefreshController({ onRefresh: () => this.load() });

  constructor() {
    super(TeamFollows);
  }

  protected async fetch(): Promise<readonly FocusItem[] | null> {
    const { success, data } = await fetchMyFocusTeams();
    return success ? (data ?? []) : null;
  }

  async openTeamPicker(): Promise<void> {
    if (await openTeamPicker()) await this.load();
  }
}
