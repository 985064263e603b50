import type { Key } from "react";
import { isWithoutId, once } from "../../core/json/once.ts";
import { ApiResponse, isForLater } from "../../core/net/api_response.ts";
import { NextTry } from "../../core/net/next_try.ts";
import { type Disposable, MutableDisposable } from "../../kit/disposable.ts";
import { Latest } from "../../kit/tasks.ts";
import { Unasked } from "../../kit/unasked.ts";
import { Connectivity } from "../../platform/connectivity.ts";
import { PullRefreshController } from "../refresh_list/pull_refresh_controller.ts";
import { LoadingState } from "./loading_state.ts";

type Page<T> = readonly T[] | { readonly rows: readonly T[] };

/** Asks for one page: by its number, from 1, or by the last of the rows before it, which are none for the first. */
export type FetchPage<T> = (page: number, before: readonly T[]) => Promise<ApiResponse<Page<T>>>;

export interface PageRules<T> {
  /** Tells the rows apart: one that is known already isn't added again. */
  rowKey: (row: T) => Key;
  /** A page with fewer rows is the last. Without it an empty one is. */
  pageSize?: number;
  /** A pull also loads what stands above the rows. */
  onPull?: () => unknown;
  /** How many rows one sees of these, when several fold into one: the next page has to bring another. */
  countShown?: (rows: readonly T[]) => number;
}

interface Pages<T> {
  rows: readonly T[];
  /** How many pages have been read. */
  read: number;
  hasMore: boolean;
  /** How many pages in a row brought only known rows. */
  repeated: number;
}

interface Change<T> {
  make(rows: readonly T[]): readonly T[];
}

const none: Pages<never> = { rows: [], read: 0, hasMore: true, repeated: 0 };

/** New rows push known ones to later pages; a backend that repeats its last page for ever does so, too. */
const mostRepeated = 3;

/**
 * A list that the backend gives page by page. The newest load counts; one that fails keeps what is shown, and a page that
 * didn't come is asked for again, also when the network is back. After a change of what the list depends on, such as a
 * filter, `startOver`.
 */
export class LoadedPages<T> implements Disposable {
  state = LoadingState.loading;
  /** False while the newest load from the start has failed: what is shown may have changed since. */
  isCurrent = false;
  readonly rowKey: (row: T) => Key;
  readonly refresher = new PullRefreshController({
    onRefresh: () => Promise.all([this.refresh(), this.onPull?.()]),
    onLoadMore: () => this.loadMore(),
  });

  private readonly pageSize: number;
  private readonly onPull: PageRules<T>["onPull"];
  private readonly countShown: (rows: readonly T[]) => number;
  private pages: Pages<T> = none;
  private loading: Promise<void> | null = null;
  /** What was changed since the newest load began: it continues the rows as they were, and its reply may be older. */
  private lateChanges: Change<T>[] = [];
  private readonly loads = new Latest();
  /** For a load from the start. */
  private readonly nextTry = new NextTry();
  /** Asks for a lost next page when the network is back: otherwise it is there for a tap. */
  private readonly nextPage = new MutableDisposable();

  constructor(
    private readonly fetch: FetchPage<T>,
    private readonly onChange: () => void,
    { rowKey, pageSize = 1, onPull, countShown = ({ length }) => length }: PageRules<T>,
  ) {
    this.rowKey = rowKey;
    this.pageSize = pageSize;
    this.onPull = onPull;
    this.countShown = countShown;
  }

  get rows(): readonly T[] {
    return this.pages.rows;
  }

  /** Loads the first page, which takes the place of all that is shown. */
  load(): Promise<void> {
    return this.loads.follow(this.loadFromStart(1));
  }

  /** Loads for a user who has asked for it, and tells whether that has worked. */
  async refresh(): Promise<boolean> {
    await this.load();
    return this.isCurrent;
  }

  /** Loads as many rows as are shown, so that the user's place is kept. */
  reload(): Promise<void> {
    return this.loads.follow(this.loadFromStart(this.countShown(this.rows)));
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
    this.nextPage.clear();
    this.pages = none;
    this.isCurrent = false;
    this.state = LoadingState.loading;
    this.onChange();
  }

  /**
   * Changes rows or adds some at the start, also in what a load that is on its way will bring. After a row has been taken
   * out that the backend has deleted, too, `reload()`: its rows have moved up, and the next page would skip one.
   */
  change(change: (rows: readonly T[]) => readonly T[]): void {
    if (this.pages !== none) {
      const rows = change(this.rows);
      if (rows.length === 0 && this.pages.hasMore) this.startOver();
      else this.showRows({ ...this.pages, rows });
    }
    this.lateChanges.push({ make: change });
  }

  dispose(): void {
    this.loads.dispose();
    this.nextTry.dispose();
    this.nextPage.dispose();
  }

  private async loadFromStart(size: number): Promise<void> {
    const loading = this.loadUntil(size, none);
    this.loading = loading;
    await loading;
    if (this.loading === loading) this.loading = null;
  }

  private async loadMore(): Promise<void> {
    while (this.loading) await this.loading; // it replaces the rows that the next page continues
    if (!this.pages.hasMore) return;
    this.refresher.setFooter("loading");
    await this.loadUntil(this.countShown(this.rows) + 1, this.pages);
  }

  private async loadUntil(size: number, from: Pages<T>): Promise<void> {
    const lateChanges: Change<T>[] = [];
    this.lateChanges = lateChanges;
    this.nextPage.clear();
    if (from === none) this.nextTry.begin(() => this.reload());
    else this.nextPage.hold(Connectivity.whenBack(() => this.refresher.loadMore()));
    const take = Unasked.keep((reply: ApiResponse<Pages<T>>) => {
      if (from === none) {
        this.nextTry.end(reply);
        this.isCurrent = reply.success;
      }
      this.take(reply, lateChanges);
    });
    const reply = await this.loads.run((isNewest) => this.grow(from, size, isNewest));
    if (reply) take(reply);
  }

  private take(reply: ApiResponse<Pages<T>>, lateChanges: readonly Change<T>[]): void {
    if (!isForLater(reply)) this.nextPage.clear();
    if (reply.success) {
      const { data: pages } = reply;
      this.show({ ...pages, rows: lateChanges.reduce((rows, change) => change.make(rows), pages.rows) });
    } else this.showFailure();
  }

  /** Fails with the first page that can't be loaded. */
  private async grow(from: Pages<T>, size: number, isNewest: () => boolean): Promise<ApiResponse<Pages<T>>> {
    const fetch = Unasked.keep(this.fetch);
    let pages = from;
    do {
      const reply = await fetch(pages.read + 1, pages.rows);
      if (!reply.success) return { ...reply, data: null };
      pages = this.withPage(pages, reply.data ?? [], reply.leftOut?.length ?? 0);
    } while (pages.hasMore && this.countShown(pages.rows) < size && isNewest());
    return ApiResponse.of(pages);
  }

  private withPage({ rows, read, repeated }: Pages<T>, page: Page<T>, leftOut: number): Pages<T> {
    const given = "rows" in page ? page.rows : page;
    const known = new Set(rows.map((row) => this.nameOf(row)));
    const fresh = given.filter(once(this.rowKey)).filter((row) => !known.has(this.nameOf(row)));
    const repeatedNow = fresh.length > 0 ? 0 : repeated + 1;
    return {
      rows: [...rows, ...fresh],
      read: read + 1,
      hasMore: given.length + leftOut >= this.pageSize && repeatedNow < mostRepeated,
      repeated: repeatedNow,
    };
  }

  /** Without an id only what is in a row tells whether a page repeats it. */
  private nameOf(row: T): Key {
    const key = this.rowKey(row);
    return isWithoutId(key) ? JSON.stringify(row) : key;
  }

  private show(pages: Pages<T>): void {
    this.refresher.updatedAt = new Date();
    this.refresher.setFooter(pages.hasMore ? "idle" : "noMore");
    this.showRows(pages);
  }

  private showRows(pages: Pages<T>): void {
    this.pages = pages;
    this.state = pages.rows.length > 0 ? LoadingState.success : LoadingState.empty;
    this.onChange();
  }

  private showFailure(): void {
    if (this.pages === none) this.state = LoadingState.failure;
    const hasLostPage = this.refresher.footer === "loading";
    this.refresher.setFooter(!this.pages.hasMore ? "noMore" : hasLostPage ? "failed" : "idle");
    this.onChange();
  }
}
