import type { ApiResponse } from "../../core/net/api_response.ts";
import { NextTry } from "../../core/net/next_try.ts";
import type { Disposable } from "../../kit/disposable.ts";
import { Latest } from "../../kit/tasks.ts";
import { Unasked } from "../../kit/unasked.ts";
import { PullRefreshController } from "../refresh_list/pull_refresh_controller.ts";
import { LoadingState } from "./loading_state.ts";

interface Change<T> {
  make(data: T): T;
}

/**
 * What a page has loaded from the backend. The newest load counts; one that fails keeps what is shown, and with nothing
 * to show says so. What got lost is asked for again (`NextTry`).
 */
export class Loaded<T> implements Disposable {
  state = LoadingState.loading;
  data: T | null = null;
  /** False while the newest load has failed: what is shown may have changed since. */
  isCurrent = false;
  /** Loads that have failed one after the other. */
  failures = 0;
  readonly refresher = new PullRefreshController({ onRefresh: () => this.refresh() });
  private readonly loads = new Latest();
  private readonly nextTry = new NextTry();
  /** What was changed since the newest load began: its reply may be older. */
  private lateChanges: Change<T>[] = [];

  constructor(
    private readonly fetch: () => Promise<ApiResponse<T>>,
    private readonly onChange: () => void,
  ) {}

  /** Takes a reply that is on its way already, if one is given. */
  load(asked?: Promise<ApiResponse<T>>): Promise<void> {
    return this.loads.follow(this.loadOnce(asked));
  }

  /** Loads for a user who has asked for it, and tells whether that has worked. */
  async refresh(): Promise<boolean> {
    await this.load();
    return this.isCurrent;
  }

  /** Forgets what is shown and loads as if for the first time. */
  startOver(): void {
    this.forget();
    void this.load();
  }

  /** Forgets what is shown and what is on its way. */
  forget(): void {
    this.loads.cancel();
    this.nextTry.clear();
    this.data = null;
    this.isCurrent = false;
    this.state = LoadingState.loading;
    this.onChange();
  }

  /** Loads it again where it stands. */
  reload(): Promise<void> {
    return this.load();
  }

  /** Shows this instead: it was changed here, or had come before anybody asked. */
  setData(data: T): void {
    this.show(data);
    this.onChange();
  }

  /** Changes what is shown, and what a load that is on its way will bring. `shown` is for when nothing has come yet. */
  change(change: (data: T) => T, shown = this.data): void {
    this.lateChanges.push({ make: change });
    if (shown === null) return;
    this.put(change(shown));
    this.onChange();
  }

  dispose(): void {
    this.loads.dispose();
    this.nextTry.dispose();
  }

  private async loadOnce(asked: Promise<ApiResponse<T>> | undefined): Promise<void> {
    const lateChanges: Change<T>[] = [];
    this.lateChanges = lateChanges;
    this.nextTry.begin(() => this.reload());
    const take = Unasked.keep((reply: ApiResponse<T>) => this.take(reply, lateChanges)); // which may lead to other loads
    const reply = await this.loads.run(() => asked ?? this.fetch());
    if (reply) take(reply);
  }

  private take(reply: ApiResponse<T>, lateChanges: readonly Change<T>[]): void {
    this.nextTry.end(reply);
    if (reply.success) {
      this.show(lateChanges.reduce((data, change) => change.make(data), reply.data));
    } else {
      this.isCurrent = false;
      this.failures++;
      if (this.data === null) this.state = LoadingState.failure;
    }
    this.onChange();
  }

  private show(data: T): void {
    this.isCurrent = true;
    this.failures = 0;
    this.put(data);
  }

  protected put(data: T): void {
    this.data = data;
    const isEmpty = data === null || (Array.isArray(data) && data.length === 0);
    this.state = isEmpty ? LoadingState.empty : LoadingState.success;
  }
}
