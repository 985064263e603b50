import { expect, test } from "vitest";
import { groupByMonth } from "./month_groups.ts";

test("records stand under their months, the newest first and those without a time last", () => {
  const times = [
    "2024-01-31 09:00:00",
    "soon",
    "2023-12-01 00:00:00",
    "2024-02-03 10:00:00",
    "2024-01-02 08:00:00",
  ];
  const groups = groupByMonth(times.map((createTime) => ({ createTime })));
  expect(groups.map(({ month, records }) => [month, ...records.map(({ createTime }) => createTime)])).toEqual(
    [
      ["2024-02", times[3]],
      ["2024-01", times[0], times[4]],
      ["2023-12", times[2]],
      ["", "soon"],
    ],
  );
});
