import type { ScrollController } from "../lists/scroll_controller.ts";
import { canScrollUp } from "../lists/scroll_room.ts";
import type { PullRefreshController } from "./pull_refresh_controller.ts";

/** A pull that shows the whole header starts the refresh. */
const headerHeight = 60;
/** However far the finger goes, the list never follows further than this. */
const farthest = 160;
/** The header stays this long after the refresh, so that one sees that it is done. */
const completedMs = 300;
const springing = "transform 300ms cubic-bezier(0.2, 0.8, 0.2, 1)";

/** How far the list follows a finger that has gone `dragged` points: less and less. */
const resist = (dragged: number) => farthest * (1 - farthest / (farthest + 0.8 * dragged));

/** True when nothing under the finger can be scrolled back any more. */
function isAtTop(target: EventTarget | null): boolean {
  for (let element = target as Element | null; element; element = element.parentElement) {
    if (canScrollUp(element)) return false;
  }
  return true;
}

interface Point {
  clientX: number;
  clientY: number;
}

/** Lets a finger or the mouse pull a list down at its top, and keeps the header open while the list refreshes. */
export class PullGesture {
  private last: Point = { clientX: 0, clientY: 0 };
  private state: "undecided" | "pulling" | "sideways" = "undecided";
  /** How far the finger has gone since the list follows it. */
  private dragged = 0;
  private isOpen = false;
  private closing: ReturnType<typeof setTimeout> | undefined;
  /** The list. It is told a moment late that it has left the page, and the header may close meanwhile. */
  private readonly area: HTMLElement;

  constructor(
    private readonly scroll: ScrollController,
    private readonly content: HTMLElement,
    private readonly refresher: PullRefreshController,
  ) {
    this.area = scroll.element!;
  }

  /** Follows fingers, mouse and refreshes until the function that it gives is called. */
  start(): () => void {
    const { area } = this;
    const ends = new AbortController();
    const { signal } = ends;
    area.addEventListener("touchstart", ({ touches }) => this.begin(touches[0]!), { passive: true, signal });
    area.addEventListener("touchmove", (event) => this.followFinger(event), { passive: false, signal });
    area.addEventListener("touchend", () => this.release(), { signal });
    area.addEventListener("touchcancel", () => this.release(), { signal });
    area.addEventListener("mousedown", (event) => this.followMouse(event, signal), { signal });
    const changes = this.refresher.changes.on(() => this.followRefresh());
    this.followRefresh();
    return () => {
      ends.abort();
      changes.dispose();
      clearTimeout(this.closing);
    };
  }

  private followFinger(event: TouchEvent): void {
    // A list inside this one may have taken the event.
    if (event.defaultPrevented || event.touches.length > 1) return;
    if (this.move(event.touches[0]!, event.target) && event.cancelable) event.preventDefault();
  }

  private followMouse({ button, target, clientX, clientY }: MouseEvent, listGone: AbortSignal): void {
    if (button !== 0 || (target as Element).closest("input, textarea")) return;
    this.begin({ clientX, clientY });
    const ends = new AbortController();
    const { signal } = ends;
    listGone.addEventListener("abort", () => ends.abort(), { signal });
    addEventListener("mousemove", (event) => this.move(event, target), { signal });
    // The end of a pull is no click on the row under the mouse.
    addEventListener("click", (event) => this.dragged > 0 && event.stopPropagation(), {
      capture: true,
      signal,
    });
    addEventListener(
      "mouseup",
      () =>
        setTimeout(() => {
          if (signal.aborted) return;
          ends.abort();
          this.release();
        }),
      { signal },
    );
  }

  private begin({ clientX, clientY }: Point): void {
    this.last = { clientX, clientY };
    if (this.state === "sideways") this.state = "undecided";
  }

  /** Gives true when the movement belongs to the pull. */
  private move({ clientX, clientY }: Point, target: EventTarget | null): boolean {
    if (this.scroll.driver?.hasPull) return false;
    const right = clientX - this.last.clientX;
    const down = clientY - this.last.clientY;
    this.last = { clientX, clientY };
    if (this.state === "undecided") {
      if (Math.abs(right) > Math.abs(down)) this.state = "sideways";
      else if (down > 0 && isAtTop(target)) this.state = "pulling";
      return this.state === "pulling";
    }
    if (this.state === "sideways") return false;
    this.dragged = Math.max(0, this.dragged + down);
    if (this.dragged === 0) this.state = "undecided";
    this.show();
    return true;
  }

  private release(): void {
    if (this.state !== "pulling") return;
    const isEnough = resist(this.dragged) >= headerHeight;
    this.state = "undecided";
    this.dragged = 0;
    if (isEnough) this.refresher.refresh();
    this.show(springing);
  }

  private followRefresh(): void {
    clearTimeout(this.closing);
    if (this.refresher.isRefreshing) this.open();
    else if (this.isOpen) this.closing = setTimeout(() => this.close(), completedMs);
  }

  private open(): void {
    if (this.isOpen) return;
    this.isOpen = true;
    this.scroll.toTop();
    this.show(springing);
  }

  /** What the user reads meanwhile stays where it is: only the visible part of the header moves away. */
  private close(): void {
    const { area } = this;
    const hidden = Math.min(area.scrollTop, headerHeight);
    if (hidden > 0) {
      this.place(headerHeight - hidden);
      area.scrollTop -= hidden;
      this.content.getBoundingClientRect(); // the transition starts from here
    }
    this.isOpen = false;
    this.show(springing);
  }

  private show(transition = ""): void {
    this.place((this.isOpen ? headerHeight : 0) + resist(this.dragged), transition);
  }

  private place(offset: number, transition = ""): void {
    const { style, dataset } = this.content;
    dataset.header = offset > 0 ? "shown" : "hidden";
    style.setProperty("--shown", String(Math.min(1, offset / headerHeight)));
    style.setProperty("--pulled", String(offset));
    style.transition = transition;
    style.transform = offset > 0 ? `translateY(${offset}px)` : "";
  }
}
