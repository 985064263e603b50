/*
 * Feeds events through the timeline and compares the rows as short texts, for all events and for
 * the goals alone.
 */
import { expect, test } from "vitest";
import { FootballEventModel } from "./football_live_models.ts";
import { goalRowsOf, timelineRowsOf } from "./timeline_rows.ts";

const event = (eventTime: string, playerCh: string, values: Partial<FootballEventModel> = {}) =>
  FootballEventModel.create({ eventTime, playerCh, kind: 1, isHome: 1, ...values });

/** "45': 张三 1 | 李四 3", home on the left; the end of a period has no sides. */
const written = (rows: ReturnType<typeof timelineRowsOf>) =>
  rows.map(({ timeKey, homeEntries, guestEntries }) => {
    const [home, guest] = [homeEntries, guestEntries].map((entries) =>
      entries.map(({ name, kindCode }) => `${name} ${kindCode}`).join(", "),
    );
    // A row without entries is written as its key alone, so a period's end can be told from a
    // minute.
    return home || guest ? `${timeKey}': ${home} | ${guest}` : timeKey;
  });

test("a minute has one row, and so has each end of a period, whatever the score", () => {
  // Equal scores still make two rows, as only minutes are looked up in the map. The event with
  // neither player nor score adds none.
  const rows = timelineRowsOf([
    event("12", "张三"),
    event("12", "李四", { isHome: 0, kind: 3 }),
    event("", "", { halfScore: "1-0" }),
    event("60", "王五", { kind: 2 }),
    event("", ""),
    event("", "", { halfScore: "1-0" }),
  ]);
  expect(written(rows)).toEqual(["12': 张三 1 | 李四 3", "1-0", "60': 王五 2 | ", "1-0"]);
  expect(written(goalRowsOf(rows))).toEqual(["12': 张三 1 | ", "1-0", "1-0"]);
});

// An ↑ without ↓ makes a substitution only between two names; `A↑` has one, so its kind stays 11.
test.each([
  ["A↑B↓", "A 1101, B 1102"],
  ["A↑B", "A 1101, B 1102"],
  ["A↓", "A 1101"],
  ["A↑", "A 11"],
])("the substitution %s is %s", (playerCh, entries) => {
  expect(written(timelineRowsOf([event("70", playerCh, { kind: 11 })]))).toEqual([`70': ${entries} | `]);
});
