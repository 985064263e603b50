import type { Key } from "react";
import { isSameRecord } from "../../core/json/json_text.ts";

interface Order<T> {
  /** Counts upward. A row with 0 stays behind the one that it came after. */
  idOf: (row: T) => number;
  rowKey: (row: T) => Key;
}

/** Whether a row with this one's key stands among others. Most rows that come are the newest, so it looks from there. */
export function isKnown<T>(known: readonly T[], row: T, { idOf }: Order<T>): boolean {
  const id = idOf(row);
  if (id === 0) return known.includes(row);
  const before = known.findLast((other) => idOf(other) > 0 && idOf(other) <= id);
  return before !== undefined && idOf(before) === id;
}

/**
 * Puts rows in their places among those that are known, or in place of the known ones with the same key. What is the same
 * stays the same object.
 */
export function mergeRows<T>(known: readonly T[], rows: readonly T[], order: Order<T>): T[] {
  const { idOf } = order;
  const numbered = rows.filter((row) => idOf(row) > 0).sort((a, b) => idOf(a) - idOf(b));
  const first = numbered[0];
  // What stands before all of them stays as it is.
  const kept = first
    ? known.findLastIndex((row) => idOf(row) > 0 && idOf(row) < idOf(first)) + 1
    : known.length;
  const unnumbered = rows.filter((row) => idOf(row) === 0 && !known.includes(row));
  return [...known.slice(0, kept), ...interleave(known.slice(kept), numbered, order), ...unnumbered];
}

function interleave<T>(known: readonly T[], numbered: readonly T[], { idOf, rowKey }: Order<T>): T[] {
  const fresh = new Map(numbered.map((row) => [rowKey(row), row]));
  const renewed = known.map((row) => {
    const key = rowKey(row);
    const now = fresh.get(key);
    fresh.delete(key);
    return now === undefined || isSameRecord(now, row) ? row : now;
  });
  const added = [...fresh.values()].reverse();
  const merged: T[] = [];
  for (const row of renewed) {
    while (added.length > 0 && idOf(added.at(-1)!) < idOf(row)) merged.push(added.pop()!);
    merged.push(row);
  }
  return [...merged, ...added.reverse()];
}
