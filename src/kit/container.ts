import { Controller } from "./controller.ts";
import { Service } from "./service.ts";
import { Viewers } from "./sight.tsx";

// biome-ignore lint/suspicious/noExplicitAny: any class may be looked up, whatever its constructor takes
export type Type<T> = abstract new (...args: any[]) => T;

/**
 * Holds services by type, and page controllers by type and tag. A service is made for the first who looks for it.
 * A controller is opened when it is put in and closed when it is deleted.
 */
class DependencyContainer {
  private readonly instances = new Map<Type<unknown>, Map<string | undefined, unknown>>();
  /** The services that were made here. */
  readonly made: Type<unknown>[] = [];

  put<T>(type: Type<T>, instance: T, tag?: string): T {
    const tagged = this.instances.get(type) ?? new Map<string | undefined, unknown>();
    this.instances.set(type, tagged);
    const former = tagged.get(tag);
    tagged.set(tag, instance);
    if (former !== instance && former instanceof Controller) former.dispose();
    if (instance instanceof Controller) this.open(type, instance, tag);
    return instance;
  }

  find<T>(type: Type<T>, tag?: string): T {
    const instance = this.findOrNull(type, tag);
    if (instance !== null) return instance;
    if (type.prototype instanceof Service) return this.make(type);
    throw new Error(`${type.name}${tag === undefined ? "" : `(${tag})`} is not registered`);
  }

  findOrNull<T>(type: Type<T>, tag?: string): T | null {
    return (this.instances.get(type)?.get(tag) as T | undefined) ?? null;
  }

  isRegistered(type: Type<unknown>, tag?: string): boolean {
    return this.findOrNull(type, tag) !== null;
  }

  delete(type: Type<unknown>, tag?: string): void {
    const instance = this.findOrNull(type, tag);
    this.instances.get(type)?.delete(tag);
    if (instance instanceof Controller) instance.dispose();
  }

  /** Empties the container, for tests. */
  reset(): void {
    for (const [type, tagged] of this.instances) for (const tag of [...tagged.keys()]) this.delete(type, tag);
    this.made.length = 0;
  }

  /** Closes the services that were made since there were `count` of them, for tests. */
  closeMadeSince(count: number): void {
    for (const type of this.made.splice(count)) this.delete(type);
  }

  /** One that could not start isn't kept: whoever asks again gets the error, or a new one. */
  private open(type: Type<unknown>, controller: Controller, tag?: string): void {
    try {
      controller.init();
    } catch (error) {
      this.delete(type, tag);
      throw error;
    }
  }

  private make<T>(type: Type<T>): T {
    const service = this.put(
      type,
      Viewers.makeFor(null, () => new (type as new () => T)()),
    );
    this.made.push(type);
    return service;
  }
}

export const Container = new DependencyContainer();
