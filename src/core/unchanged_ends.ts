/**
 * What a long list has kept: so many entries at its start, and so many at its end. Whoever follows it looks only at those
 * between them.
 */
export function unchangedEnds<T>(before: readonly T[], now: readonly T[]): { start: number; end: number } {
  const most = Math.min(before.length, now.length);
  let start = 0;
  while (start < most && before[start] === now[start]) start++;
  let end = 0;
  while (end < most - start && before.at(-1 - end) === now.at(-1 - end)) end++;
  return { start, end };
}
