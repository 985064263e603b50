import type { ReactNode } from "react";
import { type Disposable, disposable } from "./disposable.ts";
import { Emitter } from "./emitter.ts";
import { Unasked } from "./unasked.ts";

/** What is opened: a page covers everything below it, a dialog (also a sheet) lets it show through. */
export interface RouteSpec {
  /** A page's path. Dialogs may go without a name. */
  name: string;
  kind: "page" | "dialog";
  render: () => ReactNode;
  arguments?: unknown;
  /** The query part of a page's path. */
  parameters?: Record<string, string>;
  /** How long the page slides or the dialog fades, in milliseconds. */
  transitionMs?: number;
  /** The same on its way out, where that differs. */
  leavingMs?: number;
  /** A dialog that the app opens by itself stays when what lies below it closes; any other closes with it. */
  standsAlone?: boolean;
}

/** The user goes back, or a link leads him elsewhere. */
export type WayOut = "back" | "elsewhere";
type Guard = (way: WayOut) => boolean;

const defaultTransitionMs = 250;

/** One open page or dialog. */
export class StackRoute implements RouteSpec {
  private static count = 0;

  readonly key = ++StackRoute.count;
  readonly name: string;
  readonly kind: "page" | "dialog";
  readonly render: () => ReactNode;
  readonly arguments: unknown;
  readonly parameters: Record<string, string>;
  private readonly arrivingMs: number;
  readonly leavingMs: number;
  /** Fulfilled with the page's answer when it closes; undefined when it gave none. */
  readonly result: Promise<unknown>;
  isOpen = true;
  /** A dialog that the app has opened by itself. */
  readonly isUnasked: boolean;

  private readonly guards: Guard[] = [];
  private answer: (value: unknown) => void = () => {};
  private answerWithoutOne: unknown;

  constructor(
    spec: RouteSpec,
    private readonly stack: PageStack,
    /** The page or dialog that has opened this dialog. */
    readonly opener?: StackRoute,
  ) {
    this.name = spec.name;
    this.kind = spec.kind;
    this.render = spec.render;
    this.arguments = spec.arguments;
    this.parameters = spec.parameters ?? {};
    this.arrivingMs = spec.transitionMs ?? defaultTransitionMs;
    this.leavingMs = spec.leavingMs ?? this.arrivingMs;
    this.isUnasked = spec.kind === "dialog" && Unasked.isRunning;
    this.result = new Promise((resolve) => {
      this.answer = resolve;
    });
  }

  get transitionMs(): number {
    return this.isOpen ? this.arrivingMs : this.leavingMs;
  }

  get isTop(): boolean {
    return this.stack.top === this;
  }

  /** The app has asked something by itself: that waits for its answer, wherever the user goes meanwhile. */
  get awaitsAnswer(): boolean {
    return this.isUnasked && !this.opener;
  }

  get isFirst(): boolean {
    return this.stack.routes[0] === this;
  }

  /** Closes this page with its dialogs; other pages above it stay. It can be handed on by itself. */
  readonly close = (result?: unknown): void => this.stack.close(this, result);

  /** What the page answers when it closes without giving an answer, as when the user goes back. */
  answerWhenLeft(answer: unknown): void {
    this.answerWithoutOne = answer;
  }

  /**
   * Asks `mayLeave` before the user leaves this page. When he goes back, a page that says no does what it wants to do
   * instead; when he goes elsewhere, he stays where he is.
   */
  guardBack(mayLeave: Guard): Disposable {
    this.guards.push(mayLeave);
    return disposable(() => this.guards.splice(this.guards.indexOf(mayLeave), 1));
  }

  mayLeave(way: WayOut = "back"): boolean {
    return this.guards.every((guard) => guard(way));
  }

  /** For the stack: the route has been taken off. */
  finish(result: unknown): void {
    this.isOpen = false;
    this.answer(result ?? this.answerWithoutOne);
  }
}

export type StackChange =
  | { kind: "push"; route: StackRoute; previous: StackRoute | undefined }
  | { kind: "pop"; route: StackRoute; previous: StackRoute | undefined }
  | { kind: "replace"; route: StackRoute; old: StackRoute }
  | { kind: "remove"; route: StackRoute };

/** The open pages and dialogs, the first page at the bottom. */
export class PageStack {
  /** Told of every change, after it is done. */
  readonly changes = new Emitter<StackChange>();

  private open: readonly StackRoute[] = [];

  get routes(): readonly StackRoute[] {
    return this.open;
  }

  get top(): StackRoute | undefined {
    return this.open.at(-1);
  }

  get topPage(): StackRoute | undefined {
    return this.open.findLast((route) => route.kind === "page");
  }

  /** Where the user has gone by himself, or what keeps him. */
  get topAsked(): StackRoute | undefined {
    return this.open.findLast((route) => !route.isUnasked || !route.mayLeave("elsewhere"));
  }

  push(spec: RouteSpec): StackRoute {
    const previous = this.top;
    const isPartOfPrevious = spec.kind === "dialog" && !spec.standsAlone;
    const route = new StackRoute(spec, this, isPartOfPrevious ? previous : undefined);
    this.open = [...this.open, route];
    this.changes.emit({ kind: "push", route, previous });
    return route;
  }

  /** Closes the top page or dialog. */
  pop(result?: unknown): void {
    if (this.top) this.close(this.top, result);
  }

  /** The last page stays: there is always something to look at. */
  close(route: StackRoute, result?: unknown): void {
    if (!this.open.includes(route) || !this.open.some((other) => other !== route && other.kind === "page"))
      return;
    for (const dialog of this.open.filter(({ opener }) => opener === route).reverse()) this.close(dialog);
    const wasTop = route === this.top;
    this.open = this.open.filter((other) => other !== route);
    route.finish(result);
    this.changes.emit(wasTop ? { kind: "pop", route, previous: this.top } : { kind: "remove", route });
  }

  /**
   * Closes what lies above the newest route that `reached` accepts; everything but the first page when none does. What the
   * app has asked by itself stays.
   */
  popUntil(reached: (route: StackRoute) => boolean): void {
    const kept = Math.max(this.open.findLastIndex(reached), 0);
    for (const route of this.open.slice(kept + 1).reverse()) if (!route.awaitsAnswer) this.close(route);
  }

  /** The user goes elsewhere: like `popUntil`, unless something that would close keeps him. Tells whether he may go. */
  leaveUntil(reached: (route: StackRoute) => boolean): boolean {
    const kept = Math.max(this.open.findLastIndex(reached), 0);
    const mayGo = this.open.slice(kept + 1).every((route) => route.mayLeave("elsewhere"));
    if (mayGo) this.popUntil(reached);
    return mayGo;
  }

  /** Puts a new page in the place of the top page; dialogs above that close, or wait below the new one. */
  replace(spec: RouteSpec): StackRoute {
    const old = this.topPage;
    if (!old) return this.push(spec);
    this.popUntil((route) => route === old);
    const route = new StackRoute(spec, this);
    this.open = [...this.open.filter((other) => other !== old), route];
    old.finish(undefined);
    this.changes.emit({ kind: "replace", route, old });
    return route;
  }

  /** Opens a page and closes every other. */
  reset(spec: RouteSpec): StackRoute {
    const route = this.push(spec);
    for (const other of this.open.slice(0, -1).reverse()) this.close(other);
    return route;
  }

  /** The user went back. */
  back(): void {
    const top = this.top;
    if (top?.mayLeave()) this.pop();
  }
}
