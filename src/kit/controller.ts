import { type Disposable, DisposableStore, disposable } from "./disposable.ts";
import { Viewers } from "./sight.tsx";
import { Latest, Single } from "./tasks.ts";

/**
 * The state of a page or of a section; its view only draws it.
 *
 * A controller has three moments: `onInit` when it is created, `onReady` after the first frame of its view and
 * `onClose` when nobody holds it any more. Timers, listeners and loads that it starts through the methods below
 * end with it. A controller whose views redraw apart names their ids: `extends Controller<"head" | "list">`.
 */
export abstract class Controller<ViewId extends string = string> implements Disposable {
  private readonly owned = new DisposableStore();
  private readonly viewers = Viewers.ofThis;
  private readonly views = new Map<string, Set<() => void>>();
  // How often views had to be redrawn: those with an id, all of them at once, and any.
  private readonly versions = new Map<string, number>();
  private redrawsOfAll = 0;
  private redraws = 0;
  private stage: "new" | "initialising" | "open" | "ready" | "closed" = "new";

  onInit(): void {}
  onReady(): void {}
  onClose(): void {}

  get isClosed(): boolean {
    return this.stage === "closed";
  }

  /** Redraws the views with these ids; without ids, every view of this controller. */
  notify(...ids: ViewId[]): void {
    if (this.isClosed) return;
    this.redraws++;
    if (ids.length === 0) this.redrawsOfAll++;
    for (const id of ids) this.versions.set(id, (this.versions.get(id) ?? 0) + 1);
    const redraw = () => {
      for (const id of ids.length > 0 ? [...ids, ""] : [...this.views.keys()]) {
        for (const view of [...(this.views.get(id) ?? [])]) view();
      }
    };
    // A controller is created while React renders, when no other view may be told to redraw.
    if (this.stage === "initialising") queueMicrotask(redraw);
    else redraw();
  }

  /** For the hooks in use_controller.tsx, and for others who follow this controller; "" stands for every change. */
  subscribe(id: ViewId | "", redraw: () => void): () => void {
    const views = this.views.get(id) ?? new Set();
    this.views.set(id, views.add(redraw));
    return () => views.delete(redraw);
  }

  /** A number that changes whenever the views with this id have to be redrawn. */
  versionOf(id: string): number {
    return id === "" ? this.redraws : this.redrawsOfAll + (this.versions.get(id) ?? 0);
  }

  /** Starts the controller. Called by whoever created it, once. */
  init(): this {
    if (this.stage !== "new") return this;
    this.stage = "initialising";
    try {
      this.forSameViews(() => this.onInit());
    } finally {
      this.stage = "open";
    }
    return this;
  }

  /** Called after the first frame of the first view. */
  ready(): void {
    if (this.stage !== "open") return;
    this.stage = "ready";
    this.forSameViews(() => this.onReady());
  }

  /** Closes the controller. */
  dispose(): void {
    if (this.isClosed) return;
    this.stage = "closed";
    try {
      this.onClose();
    } finally {
      this.owned.dispose();
      this.views.clear();
    }
  }

  /** Makes something later than the controller, and for the same views: it asks for what got lost while one sees them. */
  protected forSameViews<T>(make: () => T): T {
    return Viewers.makeFor(this.viewers, make);
  }

  /** Ends `item` together with this controller. */
  protected own<T extends Disposable>(item: T): T {
    return this.owned.add(item);
  }

  /** Runs `action` every `ms` milliseconds. */
  protected every(ms: number, action: () => void): Disposable {
    return this.timer(() => {
      const id = setInterval(action, ms);
      return () => clearInterval(id);
    });
  }

  /** Runs `action` once, `ms` milliseconds from now. */
  protected after(ms: number, action: () => void): Disposable {
    const timer = this.timer(() => {
      const id = setTimeout(() => {
        this.owned.forget(timer);
        action();
      }, ms);
      return () => clearTimeout(id);
    });
    return timer;
  }

  /** Loads of which only the newest counts. */
  protected latest(): Latest {
    return this.own(new Latest());
  }

  /** Actions that ignore a second call while the first is running, such as what a button saves, sends or buys. */
  protected single(): Single {
    return this.own(new Single());
  }

  private timer(start: () => () => void): Disposable {
    if (this.isClosed) return disposable(() => {});
    const stop = start();
    const timer = disposable(() => {
      stop();
      this.owned.forget(timer);
    });
    return this.own(timer);
  }
}
