import type { Key } from "react";
import { ApiResponse } from "../../core/net/api_response.ts";
import { NextTry } from "../../core/net/next_try.ts";
import type { Disposable } from "../../kit/disposable.ts";
import { Latest } from "../../kit/tasks.ts";
import { Unasked } from "../../kit/unasked.ts";
import { PullRefreshController } from "../refresh_list/pull_refresh_controller.ts";
import { LoadingState } from "./loading_state.ts";
import { isKnown, mergeRows } from "./merge_rows.ts";

type Rows<T> = readonly T[];

interface ConversationRules<T> {
  /** Numbers the rows in their order. One with 0, such as a notice of the app's own, stays behind what it came after. */
  idOf: (row: T) => number;
  /** A page with fewer rows holds the oldest. */
  pageSize: number;
  /** Whether a row that comes while the user reads older ones counts as unseen. */
  isNews?: (row: T) => boolean;
}

interface Page<T> {
  rows: Rows<T>;
  hasOlder: boolean;
}

interface Change<T> {
  make(rows: Rows<T>): Rows<T>;
}

/**
 * The messages of a chat, the newest last. They come from three sides: pages of its history, what the server sends by
 * itself, and its answers to what the user sends. Each is there once and in its place, whatever comes first, late or
 * twice, and no load takes away what came meanwhile.
 */
export class LoadedConversation<T extends object> implements Disposable {
  readonly growsUpward = true;
  state = LoadingState.loading;
  rows: Rows<T> = [];
  /** False while the newest load has failed: something may have come that is missing here. */
  isCurrent = false;
  /** How many rows have come below those that the user reads. */
  unseen = 0;
  readonly refresher = new PullRefreshController({
    onRefresh: () => this.load(),
    onLoadMore: () => this.loadOlder(),
  });

  private isNewestSeen = true;
  private lastSeen = 0;
  /** How many unseen rows `keepNewest` has left out. */
  private unseenGone = 0;
  private readonly loads = new Latest();
  private readonly olderLoads = new Latest();
  private readonly nextTry = new NextTry();
  private loadingOlder: Promise<void> | null = null;
  /** For each load on its way, what was changed since it began: its reply may be older. */
  private readonly lateChanges = new Set<Change<T>[]>();
  private readonly localKeys = new WeakMap<T, string>();
  private localRows = 0;

  /** `fetch` asks for the page before a row, or for the newest one. The order within a page doesn't matter. */
  constructor(
    private readonly fetch: (before: T | undefined) => Promise<ApiResponse<Rows<T>>>,
    private readonly onChange: () => void,
    private readonly rules: ConversationRules<T>,
  ) {}

  readonly rowKey = (row: T): Key => {
    const id = this.rules.idOf(row);
    if (id > 0) return id;
    const key = this.localKeys.get(row) ?? `local ${++this.localRows}`;
    this.localKeys.set(row, key);
    return key;
  };

  private readonly order = { idOf: (row: T) => this.rules.idOf(row), rowKey: this.rowKey };

  /** Loads what is new; what is shown stays. */
  load(): Promise<void> {
    return this.loads.follow(this.loadNewest());
  }

  /** Forgets what is shown and loads as if for the first time. */
  startOver(): void {
    this.forgetOlderLoad();
    this.refresher.setFooter("idle");
    this.isNewestSeen = true;
    this.show([]);
    this.state = LoadingState.loading;
    this.onChange();
    void this.load();
  }

  /** Adds what has come; what is known already stays as it is. */
  add(...rows: T[]): void {
    this.change((known) => {
      const fresh = rows.filter((row) => !isKnown(known, row, this.order));
      return fresh.length > 0 ? mergeRows(known, fresh, this.order) : known;
    });
  }

  /** Changes or removes rows, also in what a load that is on its way will bring. */
  change(change: (rows: Rows<T>) => Rows<T>): void {
    for (const changes of this.lateChanges) changes.push({ make: change });
    this.show(change(this.rows));
    this.onChange();
  }

  /**
   * Leaves out the oldest when there are more than `most`. Who has left the newest row keeps all that he had then: of what
   * has come since only the newest `mostUnseen` stay, and the others still count as unseen.
   */
  keepNewest(most: number, mostUnseen: number): void {
    if (this.rows.length <= most) return;
    const gone = this.isNewestSeen ? this.rows.slice(0, -most) : this.unseenRows.slice(0, -mostUnseen);
    this.unseenGone += this.countNews(gone);
    const isGone = new Set(gone);
    this.change((rows) => rows.filter((row) => !isGone.has(row)));
  }

  /** The user has come to the newest row, or has left it to read older ones. */
  readonly seeNewest = (isSeen: boolean): void => {
    this.isNewestSeen = isSeen;
    this.show(this.rows);
    this.onChange();
  };

  dispose(): void {
    this.loads.dispose();
    this.olderLoads.dispose();
    this.nextTry.dispose();
  }

  private async loadNewest(): Promise<void> {
    const newestKnown = this.newestId;
    this.nextTry.begin(() => this.load());
    const reply = await this.run(this.loads, (isNewest) => this.fetchBackTo(newestKnown, isNewest));
    if (!reply) return;
    this.isCurrent = reply.success;
    this.nextTry.end(reply);
    if (reply.success) this.showNewest(reply.data, newestKnown);
    if (this.rows.length === 0) this.state = reply.success ? LoadingState.empty : LoadingState.failure;
    this.onChange();
  }

  private get newestId(): number {
    const newest = this.rows.findLast((row) => this.rules.idOf(row) > 0);
    return newest ? this.rules.idOf(newest) : 0;
  }

  /** Loads the page before the oldest row; who asks meanwhile gets the same. */
  loadOlder(): Promise<void> {
    const loading = this.loadingOlder ?? this.fetchOlder();
    this.loadingOlder = loading;
    return loading.finally(() => {
      if (this.loadingOlder === loading) this.loadingOlder = null;
    });
  }

  private async fetchOlder(): Promise<void> {
    const reply = await this.run(this.olderLoads, () => this.fetchPage(this.oldestOf(this.rows)));
    if (!reply) return;
    this.refresher.setFooter(!reply.success ? "failed" : reply.data.hasOlder ? "idle" : "noMore");
    if (reply.success) this.show(mergeRows(this.rows, reply.data.rows, this.order));
    this.onChange();
  }

  /** What was changed meanwhile is changed in the reply, too. */
  private async run(loads: Latest, fetch: (isNewest: () => boolean) => Promise<ApiResponse<Page<T>>>) {
    const changes: Change<T>[] = [];
    this.lateChanges.add(changes);
    const reply = await loads.run(fetch);
    this.lateChanges.delete(changes);
    const change = (rows: Rows<T>) => changes.reduce((changed, { make }) => make(changed), rows);
    return reply && ApiResponse.map(reply, (page) => ({ ...page, rows: change(page.rows) }));
  }

  private async fetchPage(before: T | undefined): Promise<ApiResponse<Page<T>>> {
    const reply = await this.fetch(before);
    return ApiResponse.map(reply, (given) => {
      const rows = mergeRows([], given, this.order);
      const isFurther = !before || rows.some((row) => this.rules.idOf(row) < this.rules.idOf(before));
      const count = given.length + (reply.leftOut?.length ?? 0);
      return { rows, hasOlder: isFurther && count >= this.rules.pageSize };
    });
  }

  /** The newest page, and while the user reads older rows all that is missing between them. */
  private async fetchBackTo(known: number, isNewest: () => boolean): Promise<ApiResponse<Page<T>>> {
    const fetchPage = Unasked.keep((before: T | undefined) => this.fetchPage(before));
    let reply = await fetchPage(undefined);
    while (reply.success && !this.isNewestSeen && this.leavesGap(reply.data, known) && isNewest()) {
      const { rows } = reply.data;
      const older = await fetchPage(this.oldestOf(rows));
      reply = ApiResponse.map(older, (page) => ({ ...page, rows: mergeRows(rows, page.rows, this.order) }));
    }
    return reply;
  }

  private forgetOlderLoad(): void {
    this.olderLoads.cancel();
    this.loadingOlder = null;
  }

  private leavesGap({ rows, hasOlder }: Page<T>, known: number): boolean {
    const oldest = this.oldestOf(rows);
    return known > 0 && hasOlder && oldest !== undefined && this.rules.idOf(oldest) > known;
  }

  private showNewest(page: Page<T>, known: number): void {
    const startsAnew = this.leavesGap(page, known);
    if (startsAnew) this.forgetOlderLoad();
    if (startsAnew || !page.hasOlder) this.refresher.setFooter(page.hasOlder ? "idle" : "noMore");
    // What was known before a gap comes again when the user scrolls back to it.
    const joined = startsAnew ? this.rows.filter((row) => this.rules.idOf(row) > known) : this.rows;
    this.show(mergeRows(joined, page.rows, this.order));
  }

  private oldestOf(rows: Rows<T>): T | undefined {
    return rows.find((row) => this.rules.idOf(row) > 0);
  }

  private show(rows: Rows<T>): void {
    this.rows = rows;
    if (rows.length > 0) this.state = LoadingState.success;
    else if (this.state === LoadingState.success) this.state = LoadingState.empty;
    if (this.isNewestSeen) {
      this.lastSeen = this.newestId;
      this.unseenGone = 0;
      this.unseen = 0;
    } else this.unseen = this.unseenGone + this.countNews(this.unseenRows);
  }

  private get unseenRows(): Rows<T> {
    const { idOf } = this.rules;
    const lastSeen = this.rows.findLastIndex((row) => idOf(row) > 0 && idOf(row) <= this.lastSeen);
    return this.rows.slice(lastSeen + 1);
  }

  private countNews(rows: Rows<T>): number {
    const { isNews = () => true } = this.rules;
    return rows.filter(isNews).length;
  }
}
