/**
 * Joins the end of a line in which `most` may wait. When there are more, the first gives way: what is new matters more.
 * Only what `stays` is kept, such as what comes from this user.
 */
export function joinLine<T>(
  line: readonly T[],
  entry: T,
  { most, stays }: { most: number; stays: (entry: T) => boolean },
): T[] {
  const all = [...line, entry];
  if (all.length <= most) return all;
  const leaving = Math.max(
    0,
    all.findIndex((other) => !stays(other)),
  );
  all.splice(leaving, 1);
  return all;
}
