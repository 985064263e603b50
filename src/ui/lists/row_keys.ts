import type { Key } from "react";
import { isWithoutId } from "../../core/json/once.ts";
import { unchangedEnds } from "../../core/unchanged_ends.ts";

interface DistinctRows<T> {
  items: readonly T[];
  keys: readonly Key[];
}

/**
 * The rows of a list without those that a page repeats from the one before, because the list has grown meanwhile. One without
 * an id may be any, and stays.
 */
export class RowKeys<T> {
  private distinct: DistinctRows<T> = { items: [], keys: [] };
  private readonly known = new Set<Key>();
  /** Whether each row was given once, and with an id. */
  private isPlain = true;

  follow(given: readonly T[], keyOf: (item: T) => Key): DistinctRows<T> {
    const { items, keys } = this.distinct;
    const { start, end } = this.isPlain ? unchangedEnds(items, given) : { start: 0, end: 0 };
    for (const key of keys.slice(start, keys.length - end)) this.known.delete(key);
    const fresh: T[] = [];
    const freshKeys: Key[] = [];
    let withoutId = 0;
    for (const item of given.slice(start, given.length - end)) {
      const id = keyOf(item);
      const key = isWithoutId(id) ? `without an id ${withoutId++}` : id;
      if (this.known.has(key)) continue;
      this.known.add(key);
      fresh.push(item);
      freshKeys.push(key);
    }
    this.distinct = {
      items: items.slice(0, start).concat(fresh, items.slice(items.length - end)),
      keys: keys.slice(0, start).concat(freshKeys, keys.slice(keys.length - end)),
    };
    this.isPlain = withoutId === 0 && this.distinct.items.length === given.length;
    return this.distinct;
  }
}
