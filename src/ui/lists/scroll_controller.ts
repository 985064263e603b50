import type { Key } from "react";
import { type Disposable, disposable } from "../../kit/disposable.ts";
import { Emitter } from "../../kit/emitter.ts";

/** Gives the upper edge of a row on the screen, or undefined when the row isn't among its own. */
type RowFinder = (key: Key) => number | undefined;

/** Lets the controller of a page reach its list: where it stands, what the user does with it, and to move it. */
export class ScrollController {
  /** The scrolling element, while it is on the page. */
  element: HTMLElement | null = null;
  /** How far the user (no program and no reload) just moved the list; above 0 towards its end. */
  readonly userScrolls = new Emitter<number>();

  private readonly finders = new Set<RowFinder>();
  /** The rows on the screen and their upper edges, before the page changes. */
  private held: { row: Element; top: number }[] = [];

  toTop(): void {
    if (!this.element) return;
    // From far away the last screen is enough to see where it goes.
    this.element.scrollTop = Math.min(this.element.scrollTop, this.element.clientHeight);
    this.element.scrollTo({ top: 0, behavior: "smooth" });
  }

  /** Moves the row to `gap` points below the upper edge of the list, as far as the list reaches. */
  async toRow(key: Key, gap = 0): Promise<void> {
    // Rows on the way are measured only once they are drawn, so the place has to be worked out again.
    for (let tries = 0; tries < 5; tries++) {
      const top = this.find(key);
      if (!this.element || top === undefined) return;
      const before = this.element.scrollTop;
      this.element.scrollTop += top - this.element.getBoundingClientRect().top - gap;
      if (Math.abs(this.element.scrollTop - before) < 1) return;
      await new Promise(requestAnimationFrame);
    }
  }

  /** For lists that draw only the rows near the screen. */
  addRows(find: RowFinder): Disposable {
    this.finders.add(find);
    return disposable(() => this.finders.delete(find));
  }

  /** For lists, before their rows change: remembers where those on the screen stand. */
  hold(rows: Element[]): void {
    if (!this.element || this.element.scrollTop === 0) return; // at the top one wants to see what is new
    const screen = this.element.getBoundingClientRect();
    for (const row of rows) {
      const { top, bottom } = row.getBoundingClientRect();
      if (bottom > screen.top && top < screen.bottom) this.held.push({ row, top });
    }
  }

  /** Once they have changed: puts the first row that is still there back into its place. */
  restore(): void {
    const first = this.held.find(({ row }) => row.isConnected);
    this.held = [];
    const moved = first ? first.row.getBoundingClientRect().top - first.top : 0;
    // Even a step of 0 would end a smooth scroll.
    if (Math.abs(moved) > 0.1 && this.element) this.element.scrollTop += moved;
  }

  /** For the scrolling view. */
  attach(element: HTMLElement): () => void {
    this.element = element;
    const ends = new AbortController();
    const options = { passive: true, signal: ends.signal };
    let last = element.scrollTop;
    let isUser = false;
    for (const type of ["touchstart", "wheel", "mousedown", "keydown"]) {
      element.addEventListener(type, () => (isUser = true), options);
    }
    element.addEventListener("scrollend", () => (isUser = false), options);
    element.addEventListener(
      "scroll",
      () => {
        const moved = element.scrollTop - last;
        last = element.scrollTop;
        if (isUser && moved !== 0) this.userScrolls.emit(moved);
      },
      options,
    );
    return () => {
      ends.abort();
      this.element = null;
    };
  }

  private find(key: Key): number | undefined {
    for (const find of this.finders) {
      const top = find(key);
      if (top !== undefined) return top;
    }
    return undefined;
  }
}
