import { ApiResponse } from "../../core/net/api_response.ts";
import { Session } from "../../core/session.ts";
import { type Disposable, DisposableStore } from "../../kit/disposable.ts";
import { LoadedForUser } from "../../ui/page_states/loaded_for_user.ts";

interface CountRules<T> {
  keyOf: (row: T) => number;
  /** Tells its last message from any other. */
  lastOf: (row: T) => string | number;
  unreadOf: (row: T) => number;
  /** The row once everything in it has been read. */
  asRead: (row: T) => T;
  /** The row of a reply with what it may not know, and the one that is shown does. */
  keepHeard?: (row: T, shown: T) => T;
}

/**
 * Conversations of one kind with their unread messages. What the user has read stays read, also when a reply doesn't know
 * of it yet: until another message is the row's last.
 */
export class CountedList<T> implements Disposable {
  /** Null for a visitor. */
  readonly loaded: LoadedForUser<T[] | null>;
  private readonly read = new Map<number, string | number>();
  private readonly owned = new DisposableStore();
  private running = 0;

  constructor(
    private readonly fetch: () => Promise<ApiResponse<T[]>>,
    private readonly onChange: () => void,
    private readonly rules: CountRules<T>,
  ) {
    this.loaded = this.owned.add(new LoadedForUser(() => this.fetchMarked(), onChange));
    this.owned.add(Session.whenUserLeaves(() => this.read.clear()));
  }

  get rows(): readonly T[] {
    return this.loaded.data ?? [];
  }

  /** An answer on its way may or may not know what happens now. */
  get isLoading(): boolean {
    return this.running > 0;
  }

  get unread(): number {
    return this.rows.reduce((sum, row) => sum + this.rules.unreadOf(row), 0);
  }

  /** Changes the row that is meant, also in an answer on its way. */
  change(isMeant: (row: T) => boolean, change: (row: T) => T): void {
    this.loaded.change((rows) => rows?.map((row) => (isMeant(row) ? change(row) : row)) ?? null);
  }

  /** Everything in these rows has been read. */
  markRead(isMeant: (row: T) => boolean = () => true): void {
    const { keyOf, lastOf, asRead } = this.rules;
    for (const row of this.rows) if (isMeant(row)) this.read.set(keyOf(row), lastOf(row));
    this.change(this.isRead, asRead);
  }

  /** The backend has not taken it: its counts hold. */
  takeBackMarks(): void {
    this.read.clear();
  }

  dispose(): void {
    this.owned.dispose();
  }

  private isRead = (row: T) => this.read.get(this.rules.keyOf(row)) === this.rules.lastOf(row);

  private async fetchMarked(): Promise<ApiResponse<T[] | null>> {
    if (!Session.isSignedIn) return ApiResponse.of(null);
    this.running++;
    if (this.loaded.data === null) this.onChange();
    const reply = await this.fetch();
    this.running--;
    return ApiResponse.map(reply, (rows) => this.withWhatIsKnown(rows));
  }

  private withWhatIsKnown(rows: readonly T[]): T[] {
    const { keyOf, asRead, keepHeard } = this.rules;
    const shown = new Map(this.rows.map((row) => [keyOf(row), row]));
    return rows.map((told) => {
      const row = this.isRead(told) ? asRead(told) : told;
      const before = shown.get(keyOf(row));
      return before && keepHeard ? keepHeard(row, before) : row;
    });
  }
}
