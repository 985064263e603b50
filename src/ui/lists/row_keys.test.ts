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
