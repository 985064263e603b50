import { Controller } from "./controller.ts";

// biome-ignore lint/suspicious/noExplicitAny: any class may be looked up, whatever its constructor takes
export type Type<T> = abstract new (...args: any[]) => T;

/**
 * Holds long-lived services by type, and page controllers by type and tag.
 * A controller is opened when it is put in and closed when it is deleted.
 */
class DependencyContainer {
  private readonly instances = new Map<Type<unknown>, Map<string | undefined, unknown>>();

  put<T>(type: Type<T>, instance: T, tag?: string): T {
    const tagged = this.instances.get(type) ?? new Map<string | undefined, unknown>();
    this.instances.set(type, tagged);
    const former = tagged.get(tag);
    tagged.set(tag, instance);
    if (former !== instance && former instanceof Controller) former.close();
    if (instance instanceof Controller) instance.open();
    return instance;
  }

  find<T>(type: Type<T>, tag?: string): T {
    const instance = this.findOrNull(type, tag);
    if (instance === null)
      throw new Error(`${type.name}${tag === undefined ? "" : `(${tag})`} is not registered`);
    return instance;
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
    if (instance instanceof Controller) instance.close();
  }

  /** Empties the container, for tests. */
  reset(): void {
    for (const [type, tagged] of this.instances) for (const tag of [...tagged.keys()]) this.delete(type, tag);
  }
}

export const Container = new DependencyContainer();
