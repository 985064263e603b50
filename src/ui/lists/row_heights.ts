import type { Key } from "react";
import { unchangedEnds } from "../../core/unchanged_ends.ts";

/** A part of a list: the rows from `first` up to, but without, `end`. */
export interface RowRange {
  first: number;
  end: number;
}

/**
 * How high the rows of a list are: measured once they have been drawn, until then like the average of the others. A list of
 * 10,000 rows asks for places with every frame, so the sums are kept and go on from the first row that has changed.
 */
export class RowHeights {
  private readonly measured = new Map<Key, number>();
  private total = 0;

  /** The rows that the sums are about. */
  private keys: readonly Key[] = [];
  /** For each place between two rows: the heights measured above it, and how many rows above it have yet to be. */
  private sums = new Float64Array(1);
  private unknown = new Uint32Array(1);
  /** The sums hold up to this row. */
  private summed = 0;

  constructor(private readonly firstGuess = 80) {}

  measure(keys: readonly Key[], index: number, height: number): void {
    const key = keys[index]!;
    const before = this.measured.get(key);
    if (before === height) return;
    this.follow(keys);
    this.total += height - (before ?? 0);
    this.measured.set(key, height);
    this.summed = Math.min(this.summed, index);
  }

  /** Where the row at `index` begins, from the upper edge of the first; that after the last tells the whole height. */
  topOf(keys: readonly Key[], index: number): number {
    this.sumUp(keys);
    const average = this.measured.size > 0 ? this.total / this.measured.size : this.firstGuess;
    const place = Math.min(index, keys.length);
    return this.sums[place]! + this.unknown[place]! * average;
  }

  /** The rows of which some part lies between `from` and `to`, counted from the upper edge of the first row. */
  between(keys: readonly Key[], from: number, to: number): RowRange {
    const first = firstWhere(0, keys.length, (index) => this.topOf(keys, index + 1) > from);
    return { first, end: firstWhere(first, keys.length, (index) => this.topOf(keys, index) >= to) };
  }

  /** What stands before the first row that has changed keeps its sums. */
  private follow(keys: readonly Key[]): void {
    if (keys === this.keys) return;
    this.summed = Math.min(this.summed, unchangedEnds(this.keys, keys).start);
    this.keys = keys;
    if (this.sums.length > keys.length) return;
    const room = 2 * keys.length;
    const { sums, unknown } = this;
    this.sums = new Float64Array(room);
    this.sums.set(sums);
    this.unknown = new Uint32Array(room);
    this.unknown.set(unknown);
  }

  private sumUp(keys: readonly Key[]): void {
    this.follow(keys);
    for (; this.summed < keys.length; this.summed++) {
      const height = this.measured.get(keys[this.summed]!);
      this.sums[this.summed + 1] = this.sums[this.summed]! + (height ?? 0);
      this.unknown[this.summed + 1] = this.unknown[this.summed]! + Number(height === undefined);
    }
  }
}

/** The first index of a sorted range for which `holds`, or its end. */
function firstWhere(first: number, end: number, holds: (index: number) => boolean): number {
  let low = first;
  let high = end;
  while (low < high) {
    const middle = (low + high) >> 1;
    if (holds(middle)) high = middle;
    else low = middle + 1;
  }
  return low;
}
