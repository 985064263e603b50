import type { Key } from "react";
import { isSameRecord } from "../../core/json/json_text.ts";

interface Order<T> {
  /** Counts upward. A row with 0 stays behind the one that it came after. */
  idOf: (row: T) => number;
  rowKey: (row: T) => Key;
}

/** Puts rows in their places among those that are known, or in place of the known ones with the same key. What is the same stays the same object. */
export function mergeRows<T>(known: readonly T[], rows: readonly T[], { idOf, rowKey }: Order<T>): T[] {
  const fresh = new Map(rows.map((row) => [rowKey(row), row]));
  const renewed = known.map((row) => {
    const key = rowKey(row);
    const now = fresh.get(key);
    fresh.delete(key);
    return now === undefined || isSameRecord(now, row) ? row : now;
  });
  const numbered = [...fresh.values()].filter((row) => idOf(row) > 0).sort((a, b) => idOf(b) - idOf(a));
  const merged: T[] = [];
  for (const row of renewed) {
    while (numbered.length > 0 && idOf(numbered.at(-1)!) < idOf(row)) merged.push(numbered.pop()!);
    merged.push(row);
  }
  const unnumbered = [...fresh.values()].filter((row) => idOf(row) === 0);
  return [...merged, ...numbered.reverse(), ...unnumbered];
}
