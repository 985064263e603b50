import { Container, type Type } from "./container.ts";
import type { Controller } from "./controller.ts";
import { type Disposable, disposable } from "./disposable.ts";
import { type Part, Viewers } from "./sight.tsx";

interface ControllerRegistryKey {
  type: Type<Controller>;
  tag: string | undefined;
}

interface Entry extends ControllerRegistryKey {
  controller: Controller;
  /** The live views that hold the controller. */
  viewers: Viewers;
}

/** A view that was rendered but never shown leaves its controller unheld; it is closed after this time. */
const unheldMs = 30_000;

const nameOf = ({ type, tag }: ControllerRegistryKey) => `${type.name}${tag === undefined ? "" : `(${tag})`}`;

/**
 * The controllers that views own. The first view creates its controller, further views with the same type and tag
 * share it, and it closes with the last of them. Nobody else may create or replace it.
 */
class Registry {
  private readonly entries: Entry[] = [];

  lookup<T extends Controller>(type: Type<T>, tag: string | undefined, factory: () => T): T {
    const key = { type, tag };
    const entry = this.entryOf(key);
    const registered = Container.findOrNull(type, tag);
    if (entry) {
      if (registered === null) throw new Error(`${nameOf(key)} 的注册状态已失效`);
      if (registered !== entry.controller) throw new Error(`${nameOf(key)} 已被其他实例替换`);
      return registered;
    }
    if (registered !== null)
      throw new Error(`${nameOf(key)} 必须由 ViewOwnedControllerBuilder 创建（useController）`);
    const viewers = new Viewers();
    const controller = Viewers.makeFor(viewers, factory);
    const owner = this.entries.find((other) => other.controller === controller);
    if (owner) throw new Error(`${nameOf(key)} 不能复用 ${nameOf(owner)} 的实例`);
    Container.put(type, controller, tag);
    const fresh: Entry = { ...key, controller, viewers };
    this.entries.push(fresh);
    setTimeout(() => this.closeUnheld(fresh), unheldMs);
    return controller;
  }

  /** A view that is shown holds its controller. False when that was closed before the view got here. */
  hold(controller: Controller, part: Part | null = null): boolean {
    const entry = this.entries.find((other) => other.controller === controller);
    entry?.viewers.add(part);
    return entry !== undefined;
  }

  release(controller: Controller, part: Part | null = null): void {
    const entry = this.entries.find((other) => other.controller === controller);
    if (!entry) return;
    entry.viewers.remove(part);
    // React may take a view off and put it back at once.
    queueMicrotask(() => this.closeUnheld(entry));
  }

  /** For whoever goes on with what a view has begun, after that is gone. */
  keep(controller: Controller): Disposable {
    this.hold(controller);
    return disposable(() => this.release(controller));
  }

  private entryOf({ type, tag }: ControllerRegistryKey): Entry | undefined {
    return this.entries.find((entry) => entry.type === type && entry.tag === tag);
  }

  private closeUnheld(entry: Entry): void {
    const index = this.entries.indexOf(entry);
    if (entry.viewers.count > 0 || index < 0) return;
    this.entries.splice(index, 1);
    if (Container.findOrNull(entry.type, entry.tag) === entry.controller)
      Container.delete(entry.type, entry.tag);
    else entry.controller.dispose();
  }
}

export const ViewOwnedControllerRegistry = new Registry();
