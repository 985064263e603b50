import type { Key } from "react";
import { unchangedEnds } from "../../core/unchanged_ends.ts";

interface DistinctRows<T> {
  items: readonly T[];
  keys: readonly Key[];
}

/** The rows of a list without those that a page repeats from the one before, because the list has grown meanwhile. */
export class RowKeys<T> {
  private given: readonly T[] = [];
  private distinct: DistinctRows<T> = { items: [], keys: [] };
  private readonly known = new Set<Key>();

  follow(given: readonly T[], keyOf: (item: T) => Key): DistinctRows<T> {
    const { items, keys } = this.distinct;
    const hadRepeats = items.length < this.given.length;
    const { start, end } = hadRepeats ? { start: 0, end: 0 } : unchangedEnds(items, given);
    for (const key of keys.slice(start, keys.length - end)) this.known.delete(key);
    const fresh = given.slice(start, given.length - end).filter((item) => {
      const isNew = !this.known.has(keyOf(item));
      this.known.add(keyOf(item));
      return isNew;
    });
    this.given = given;
    this.distinct = {
      items: items.slice(0, start).concat(fresh, items.slice(items.length - end)),
      keys: keys.slice(0, start).concat(fresh.map(keyOf), keys.slice(keys.length - end)),
    };
    return this.distinct;
  }
}
