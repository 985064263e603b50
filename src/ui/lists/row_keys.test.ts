import { expect, test } from "vitest";
import { RowKeys } from "./row_keys.ts";

test("whatever changes in a list, each row is there once", () => {
  const rows = new RowKeys<{ id: number }>();
  const [a, b, c, d, e] = [1, 2, 3, 4, 5].map((id) => ({ id }));
  const b2 = { id: 2 };
  const steps = [[b, c], [a, b, c], [a, b, c, d], [a, b2, c, d], [a, b2, c, b, e, c], [b2, c, e], [e, c], []];
  for (const step of steps) {
    const ids = step.map((row) => row!.id);
    const { items, keys } = rows.follow(step as { id: number }[], ({ id }) => id);
    expect(keys).toEqual([...new Set(ids)]);
    expect(items.map(({ id }) => id)).toEqual(keys);
  }
});

test("rows without an id are all there, each with a key of its own", () => {
  const rows = new RowKeys<{ id: number }>();
  const [a, b] = [{ id: 1 }, { id: 2 }];
  const [x, y, z] = [{ id: 0 }, { id: 0 }, { id: 0 }];
  for (const step of [
    [x, a, y],
    [z, x, a, y, b, a],
    [a, z],
    [a, b],
  ]) {
    const { items, keys } = rows.follow(step, ({ id }) => id);
    expect(items).toEqual([...new Set(step)]);
    expect(new Set(keys).size).toBe(items.length);
  }
});
