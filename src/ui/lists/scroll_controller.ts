import type { Key } from "react";
import { type Disposable, disposable } from "../../kit/disposable.ts";
import { coverAll } from "../../kit/double_tap.ts";
import { Emitter } from "../../kit/emitter.ts";
import { edgesOf } from "../../platform/orientation.ts";
import { type ListEvent, type ListMover, moverAfter } from "./list_mover.ts";
import type { ScrollDriver } from "./scroll_driver.ts";
import { growsUpward } from "./scroll_room.ts";

/** Rows of which only those near the screen are drawn. */
interface RowsOfList {
  /** The upper edge of a row on the screen, or undefined when the row isn't among its own. */
  placeOf(key: Key): number | undefined;
  /** Those on the screen. */
  seen?(): readonly Key[];
  drawWhatIsSeen?(): void;
}

interface HeldRow {
  row: Element;
  /** Its upper edge. */
  top: number;
  left: number;
  /** It is on the screen. */
  isSeen: boolean;
  above: Element | null;
}

/** In a grid, one card that leaves sends each behind it to another column, where none can keep its place. */
const isInItsColumn = ({ row, left }: HeldRow) => leftOf(row) === left;
const leftOf = (row: Element) => (row as HTMLElement).offsetLeft;

/** The most rows that have kept their order: the others have gone elsewhere, alone or together. */
function stillInOrder(rows: readonly HeldRow[]): readonly HeldRow[] {
  const now = new Map(rows.map((held) => [held, edgesOf(held.row).top]));
  const longest = (lines: HeldRow[][]) => lines.reduce((a, b) => (b.length > a.length ? b : a), []);
  const lines: HeldRow[][] = [];
  for (const held of [...rows].sort((a, b) => a.top - b.top)) {
    const above = lines.filter((line) => now.get(line.at(-1)!)! <= now.get(held)!);
    lines.push([...longest(above), held]);
  }
  return longest(lines);
}

/**
 * Lets the controller of a page reach its list: where it stands, what the user does with it, and to move it. Who moves it
 * when is the table of `list_mover.ts`.
 */
export class ScrollController {
  /** The scrolling element, while it is on the page. */
  element: HTMLElement | null = null;
  /** What scrolls it, when it doesn't do so by itself. */
  driver: ScrollDriver | undefined;
  /** How far a finger just moved the list; above 0 towards its end. */
  readonly userScrolls = new Emitter<number>();
  /** For the next change of the page: what is on the screen then keeps its place also at the top. */
  holdsAtTop = false;

  private readonly waiting: ((element: HTMLElement) => void)[] = [];
  private readonly rows = new Set<RowsOfList>();
  /** The rows on the page, before it changes. */
  private held: HeldRow[] = [];
  /** How far the list was scrolled then. */
  private heldTop = 0;
  private mover: ListMover = "nobody";
  /** How far the goal of a jump or a glide is from where the list stands now; above 0 when it lies further down. */
  private distanceToGoal = () => 0;
  private lastTop = 0;
  private lastHeight: number | undefined;
  private stopped: ReturnType<typeof setTimeout> | undefined;

  toTop(): void {
    if (this.driver?.isMoving(this)) {
      this.tell("takenAlong");
      this.driver.toTop();
    } else this.glideToRest();
  }

  /** To the lower end of a list that grows upward. */
  toNewest(): void {
    this.glideToRest();
  }

  /** Moves the row to `gap` points below the upper edge of the list, as far as the list reaches. */
  toRow(key: Key, gap = 0, { glides = false } = {}): void {
    this.distanceToGoal = () => this.distanceTo(key, gap);
    this.tell(glides ? "glideWanted" : "jumpWanted");
  }

  /** The rows on the screen. */
  seenRows(): Key[] {
    return [...this.rows].flatMap((rows) => rows.seen?.() ?? []);
  }

  /** For the views of the list: what has happened to it. */
  tell(event: ListEvent): void {
    const mover = moverAfter(this.mover, event);
    if (!mover) return;
    this.mover = mover;
    if (mover !== "jump" && mover !== "glide") return;
    const isThere = this.approachGoal(mover);
    // Where a jump begins, rows may be missing that are higher than they are thought to be.
    if (isThere && event !== "jumpWanted") this.tell("arrived");
  }

  /**
   * For layout effects of what stands in the list. Where both appear at once, React has the element ready only after them.
   */
  whenOnPage(begin: (element: HTMLElement) => void): void {
    if (this.element) begin(this.element);
    else this.waiting.push(begin);
  }

  /** For lists that draw only the rows near the screen. */
  addRows(rows: RowsOfList): Disposable {
    this.rows.add(rows);
    return disposable(() => this.rows.delete(rows));
  }

  /** For lists, before their rows change: remembers where they stand. */
  hold(rows: Element[]): void {
    this.heldTop = this.element?.scrollTop ?? 0;
    // At the top one wants to see what is new.
    if (!this.element || (this.heldTop === 0 && !this.holdsAtTop)) return;
    const screen = edgesOf(this.element);
    for (const row of rows) {
      const { top, bottom } = edgesOf(row);
      const isSeen = bottom > screen.top && top < screen.bottom;
      this.held.push({ row, top, left: leftOf(row), isSeen, above: row.previousElementSibling });
    }
  }

  /** Once they have changed: puts the first on the screen that hasn't gone elsewhere among them back into its place. */
  restore(): void {
    const ordered = stillInOrder(this.held.filter(({ row }) => row.isConnected)).filter(isInItsColumn);
    const left = this.held.filter((held) => held.isSeen && ordered.includes(held));
    const first =
      left.find(({ row, above }) => row.previousElementSibling === above) ??
      left.find(({ above }) => !above?.isConnected) ?? // or is only drawn no longer
      left[0];
    const heldAtTop = this.holdsAtTop;
    this.held = [];
    this.holdsAtTop = false;
    if (!this.element || !first) return;
    const moved = () => edgesOf(first.row).top - first.top;
    if (Math.abs(moved()) >= 0.1) this.element.scrollTop += moved(); // even a step of 0 would end a smooth scroll
    if (heldAtTop && Math.abs(moved()) >= 1) coverAll(this.element); // it reaches no further
    const { scrollTop } = this.element;
    if (scrollTop === this.heldTop) return;
    // The user has scrolled neither this step nor the browser's own, which keeps rows in place where it can.
    this.lastTop += scrollTop - this.heldTop;
    this.heldTop = scrollTop;
    this.tell("rowsPutBack");
  }

  /** For the scrolling view. */
  attach(element: HTMLElement, driver?: ScrollDriver): () => void {
    this.element = element;
    this.driver = driver;
    const driven = driver?.add(this);
    this.lastTop = 0;
    const ends = new AbortController();
    const options = { passive: true, signal: ends.signal };
    // A finger that moves takes over again: the end of an earlier movement may be told after its first touch.
    for (const type of ["touchstart", "touchmove", "wheel", "mousedown", "keydown"]) {
      element.addEventListener(type, () => this.tell("touched"), options);
    }
    element.addEventListener("click", ({ target }) => this.holdFolding(target as Element), options);
    element.addEventListener("scrollend", () => driver?.isMoving(this) || this.tell("rested"), options);
    element.addEventListener("scroll", () => this.reportScroll(element), options);
    for (const begin of this.waiting.splice(0)) begin(element);
    return () => {
      ends.abort();
      clearTimeout(this.stopped);
      driven?.dispose();
      this.element = null;
    };
  }

  /** What folds away above its button leaves that under the finger. */
  private holdFolding(tapped: Element): void {
    const button = tapped.closest("[aria-expanded=true]");
    if (!button) return;
    this.hold([button]);
    requestAnimationFrame(() => this.restore()); // React has changed the page by then
  }

  private glideToRest(): void {
    this.distanceToGoal = () => -this.element!.scrollTop;
    this.tell("glideWanted");
  }

  private reportScroll({ scrollTop, clientHeight }: HTMLElement): void {
    const moved = scrollTop - this.lastTop;
    // At its end a list that gets more room is moved back by the browser.
    const isMovedBack = moved < 0 && clientHeight > (this.lastHeight ?? clientHeight);
    this.lastTop = scrollTop;
    this.lastHeight = clientHeight;
    if (this.mover === "glide") this.watchGliding();
    if (this.mover === "user" && !isMovedBack && moved !== 0) this.userScrolls.emit(moved);
  }

  /** Takes a step towards the goal, unless the list is there: then it gives true. */
  private approachGoal(way: "jump" | "glide"): boolean {
    if (!this.element) return false;
    const { scrollTop, scrollHeight, clientHeight } = this.element;
    const hidden = scrollHeight - clientHeight;
    const first = growsUpward(this.element) ? -hidden : 0;
    const top = Math.min(Math.max(first, scrollTop + this.distanceToGoal()), first + hidden);
    const distance = top - scrollTop;
    if (Math.abs(distance) < 1) return true;
    if (way === "jump") this.jumpTo(top);
    // From far away the last screen is enough to see where the list goes.
    else if (Math.abs(distance) > 1.5 * clientHeight) this.moveTo(top - Math.sign(distance) * clientHeight);
    else {
      this.moveTo(top, "smooth");
      this.watchGliding();
    }
    return false;
  }

  /** When rows change on the way, a browser can end a smooth scroll and tell nobody. */
  private watchGliding(): void {
    clearTimeout(this.stopped);
    this.stopped = setTimeout(() => this.tell("stalled"), 200);
  }

  /** A list that opens at a row draws those there, and not first the ones at its top. */
  private jumpTo(top: number): void {
    this.moveTo(top);
    for (const rows of this.rows) rows.drawWhatIsSeen?.();
  }

  private moveTo(top: number, behavior: ScrollBehavior = "instant"): void {
    if (this.driver) this.driver.move(this, top, behavior);
    else this.element?.scrollTo({ top, behavior });
  }

  private distanceTo(key: Key, gap = 0): number {
    for (const rows of this.rows) {
      const top = rows.placeOf(key);
      if (top !== undefined) return top - edgesOf(this.element!).top - gap;
    }
    return 0;
  }
}
