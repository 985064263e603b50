import type { Key } from "react";

/** A part of a list: the rows from `first` up to, but without, `end`. */
export interface RowRange {
  first: number;
  end: number;
}

/** How high the rows of a list are: measured once they have been drawn, until then like the average of the others. */
export class RowHeights {
  private readonly measured = new Map<Key, number>();
  private total = 0;

  measure(key: Key, height: number): void {
    this.total += height - (this.measured.get(key) ?? 0);
    this.measured.set(key, height);
  }

  sum(keys: readonly Key[]): number {
    let sum = 0;
    for (const key of keys) sum += this.of(key);
    return sum;
  }

  /** The rows of which some part lies between `from` and `to`, counted from the upper edge of the first row. */
  between(keys: readonly Key[], from: number, to: number): RowRange {
    let first = 0;
    let bottom = 0;
    while (first < keys.length && bottom + this.of(keys[first]!) <= from) bottom += this.of(keys[first++]!);
    let end = first;
    while (end < keys.length && bottom < to) bottom += this.of(keys[end++]!);
    return { first, end };
  }

  private of(key: Key): number {
    return this.measured.get(key) ?? (this.measured.size > 0 ? this.total / this.measured.size : 80);
  }
}
