import { type Disposable, disposable } from "../../kit/disposable.ts";
import { Emitter } from "../../kit/emitter.ts";
import { edgesOf } from "../../platform/orientation.ts";
import { ScrollController } from "../lists/scroll_controller.ts";
import type { ScrollDriver } from "../lists/scroll_driver.ts";

interface PageParts {
  /** Holds the others. */
  content: HTMLElement;
  /** Stays at the upper edge. */
  bar: HTMLElement;
  head: HTMLElement;
  body: HTMLElement;
  /** As long as what the list hides: the way that a finger still has when the head is gone. */
  runway: HTMLElement;
}

/** Then what fades with the head needs no help: see `moving_part` in the styles. */
const hasScrollTimelines = CSS.supports("animation-timeline: scroll()");

/**
 * Where the head of a page stands. One area takes every touch: at first it moves the head away, and from there on the
 * list of the selected tab.
 */
export class HeadController implements ScrollDriver {
  /** How far the head has gone up, in points. */
  gone = 0;
  /** How far the head can go, until only the bar is left. */
  way = 0;
  /** After each step of the head, and when its height has changed, with `gone`. */
  readonly changes = new Emitter<number>();
  readonly area = new ScrollController();
  hasPull = false;

  private parts: PageParts | undefined;
  private readonly movingParts = new Set<HTMLElement>();
  private readonly lists = new Set<ScrollController>();
  /** The list that the finger moves. */
  private list: ScrollController | undefined;
  /** Where that list was put. */
  private placed = 0;
  /** Tells when that list reaches further, or less far. */
  private readonly listSizes = new ResizeObserver(() => {
    this.followList(); // first: a shorter runway moves the area by itself, and the list's way would count twice
    this.measureRunway();
  });

  /** For the view: starts once its elements are on the page. */
  start(parts: PageParts): () => void {
    this.parts = parts;
    const area = this.area.element!;
    const ends = new AbortController();
    const options = { passive: true, signal: ends.signal };
    area.addEventListener("scroll", () => this.followArea(), options);
    area.addEventListener("scrollend", () => this.list?.tell("rested"), options);
    area.addEventListener("touchstart", ({ target }) => this.giveWay(target as Element), options);
    // Runs for the first time when the page has been laid out anyway, before it is drawn.
    const headSizes = new ResizeObserver(() => {
      this.measureHead();
      if (!this.list) this.takeList();
    });
    headSizes.observe(parts.head);
    headSizes.observe(parts.bar);
    return () => {
      ends.abort();
      headSizes.disconnect();
      this.leaveList();
      this.parts = undefined;
    };
  }

  /** A ref of what fades or moves with the head. */
  readonly addMovingPart = (part: HTMLDivElement): (() => void) => {
    this.movingParts.add(part);
    this.drawPart(part);
    return () => this.movingParts.delete(part);
  };

  add(list: ScrollController): Disposable {
    const follow = () => list === this.list && this.followList();
    const { element } = list;
    element!.addEventListener("scroll", follow, { passive: true });
    this.lists.add(list);
    this.takeList();
    return disposable(() => {
      element!.removeEventListener("scroll", follow);
      this.lists.delete(list);
      if (list === this.list) this.leaveList();
    });
  }

  isMoving(list: ScrollController): boolean {
    return list === this.list;
  }

  toTop(): void {
    this.area.toTop();
  }

  move(list: ScrollController, top: number, behavior: ScrollBehavior): void {
    if (list === this.list) {
      const area = this.area.element!;
      area.scrollTo({ top: top > 0 ? this.way + top : Math.min(area.scrollTop, this.way), behavior });
      if (behavior === "instant") this.followArea();
    } else {
      list.element?.scrollTo({ top, behavior: "instant" }); // nobody sees it
    }
  }

  private giveWay(touched: Element): void {
    this.list?.tell("touched");
    this.takeList(touched);
  }

  private followArea(): void {
    this.followList();
    const top = this.area.element!.scrollTop;
    if (this.list) this.placeList(Math.max(0, top - this.way));
    this.showHead(Math.min(Math.max(0, top), this.way));
  }

  private placeList(top: number): void {
    const list = this.list!.element!;
    if (Math.abs(list.scrollTop - top) >= 0.5) list.scrollTop = top;
    this.placed = list.scrollTop;
  }

  /** Something else may have moved the list: rows that keep their place, or a field that got the focus. */
  private followList(): void {
    const moved = this.list ? this.list.element!.scrollTop - this.placed : 0;
    if (Math.abs(moved) < 1) return;
    this.placed += moved;
    const area = this.area.element!;
    const top = Math.max(area.scrollTop, moved > 0 ? this.way : 0) + moved;
    this.measureRunway(); // rows that came above may need more of it at once, and a shorter one moves the area
    this.placeArea(top);
    this.area.tell("rowsPutBack");
  }

  /** In whole points: older browsers cut off the rest, and the list would follow at each return to its tab. */
  private placeArea(top: number): void {
    this.area.element!.scrollTop = Math.round(top);
  }

  private showHead(gone: number): void {
    if (gone === this.gone) return;
    this.gone = gone;
    this.drawHead();
    this.changes.emit(gone);
  }

  private drawHead(): void {
    for (const part of this.movingParts) this.drawPart(part);
  }

  private drawPart(part: HTMLElement): void {
    if (hasScrollTimelines) return;
    const share = this.way > 0 ? this.gone / this.way : 0;
    part.style.setProperty("--gone", share.toFixed(4));
  }

  private measureHead(): void {
    const { content, head, bar } = this.parts!;
    const [headHeight, barHeight] = [head, bar].map((part) => edgesOf(part).height);
    content.style.setProperty("--head", `${headHeight}px`);
    content.style.setProperty("--bar", `${barHeight}px`);
    const wasGone = this.placed > 0 || (this.way > 0 && this.gone === this.way);
    const way = Math.max(0, headHeight! - barHeight!);
    const isChanged = way !== this.way;
    const wasScrolled = this.gone > 0 || this.placed > 0;
    this.way = way;
    if (wasGone) this.placeArea(this.way + this.placed);
    if (wasScrolled) this.followArea(); // reading where it stands would have the whole page laid out
    this.drawHead();
    if (isChanged) this.changes.emit(this.gone);
  }

  private measureRunway(): void {
    const list = this.list?.element;
    const hidden = list ? list.scrollHeight - list.clientHeight : 0;
    this.parts!.runway.style.height = `${hidden}px`;
  }

  /** From now on the finger moves the list that it touches, or else the one of the selected tab. */
  takeList(touched?: Element): void {
    if (!this.parts) return;
    const lists = [...this.lists];
    const next =
      lists.find(({ element }) => touched && element!.contains(touched)) ??
      lists.find(({ element }) => !element!.closest("[data-selected='false']"));
    if (next === this.list) return;
    this.leaveList();
    if (next) this.joinList(next);
    else this.measureRunway();
  }

  private leaveList(): void {
    this.list = undefined;
    this.placed = 0;
    this.listSizes.disconnect();
  }

  private joinList(list: ScrollController): void {
    const { element } = list;
    this.list = list;
    this.placed = element!.scrollTop;
    for (const sized of [element!, ...element!.children]) this.listSizes.observe(sized);
    this.measureRunway();
    if (this.placed === 0) {
      this.placeArea(this.gone);
      return;
    }
    // A list that is somewhere in its middle stays there, and the head goes instead.
    const seen = this.way - this.gone;
    this.placeArea(this.way + this.placed);
    if (seen > 0) {
      for (const part of [this.parts!.head, this.parts!.body])
        part.animate([{ transform: `translateY(${seen}px)` }, {}], { duration: 250, easing: "ease-out" });
    }
  }
}
