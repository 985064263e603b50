/*
 * Checks how JSON becomes records: what empty members turn into, which names are read and written,
 * and how a fault travels. A wrong type throws `UnreadableJson`, and each record or list around it
 * adds its member to the path. `rowsOf` catches such faults per row and collects them in a list
 * shared by the whole module, which `takeLeftOutRows` empties, so a test that leaves rows out must
 * also take them.
 */
import { expect, test } from "vitest";
import {
  anyAsText,
  bool,
  bulkRecord,
  int,
  jsonMap,
  listOf,
  optional,
  orMember,
  record,
  renamed,
  rowsOf,
  type Schema,
  takeLeftOutRows,
  text,
  UnreadableJson,
  unread,
} from "./schema.ts";

const TeamModel = record({ id: int, name: text, isHome: renamed("is_home", bool), rank: optional(int) });
const MatchModel = record({ status: anyAsText, teams: listOf(TeamModel) });

test("missing and null members are empty", () => {
  expect(MatchModel.fromJson({ status: null })).toEqual({ status: "", teams: [] });
  const team = { id: 0, name: "", isHome: false, rank: null };
  expect(TeamModel.fromJson({})).toEqual(team);
  const PairModel = record({ home: TeamModel, guest: optional(TeamModel), more: jsonMap });
  expect(PairModel.create()).toEqual({ home: team, guest: null, more: {} });
  // Each record needs an empty map of its own, or a change to one would show in the others.
  expect(PairModel.create().more).not.toBe(PairModel.create().more);
});

test("a bulk record is read like any other", () => {
  const fields = {
    id: int,
    status: renamed("state", anyAsText),
    minute: orMember("remaining", int),
    first: TeamModel,
    teams: listOf(TeamModel),
  };
  // Picks the fields by name, since a bulk record also keeps members such as `state`; a failure
  // becomes text, so that both kinds must fail with the same message.
  const read = (model: Schema<{ [name in keyof typeof fields]: unknown }>, json: object) => {
    try {
      const { id, status, minute, first, teams } = model.fromJson(json);
      return { id, status, minute, first, teams };
    } catch (error) {
      return String(error);
    }
  };
  // Functions, because a bulk record writes into the JSON it is given: each model needs a new
  // object.
  for (const json of [
    () => ({ id: null, state: 3, remaining: 2 }),
    () => ({ teams: [{ id: 1 }] }),
    () => ({ id: "1" }),
    () => [],
  ])
    expect(read(bulkRecord(fields), json())).toEqual(read(record(fields), json()));
});

test("a field may be read from another member, which the first one overrules", () => {
  const HeadModel = record({ minute: orMember("remaining", text) });
  const read = (json: object) => HeadModel.fromJson(json).minute;
  expect([read({ remaining: "3" }), read({ minute: null, remaining: "3" })]).toEqual(["3", "3"]);
  expect(read({ minute: "67", remaining: "3" })).toBe("67");
});

test("a record is written under the names it is read from", () => {
  // The status is a text here because `anyAsText` would write a 3 back as "3".
  const json = { status: "3", teams: [{ id: 7, name: "红星", is_home: true, rank: 2 }] };
  expect(MatchModel.toJson(MatchModel.fromJson(json))).toEqual(json);
});

test("a member of another type makes the whole reply unreadable and is named", () => {
  const json = { status: 3, teams: [{ id: 1 }, { id: "2" }] };
  // The path grows from the inside out: "id", then "1" for the second team, then "teams".
  expect(() => MatchModel.fromJson(json)).toThrow(
    new UnreadableJson("a whole number", "2", ["teams", "1", "id"]),
  );
  expect(() => MatchModel.fromJson([])).toThrow("the value is a list instead of an object");
  // 2 ** 53 is the first whole number beyond the safe ones, hence a fault that names a number.
  expect(() => TeamModel.fromJson({ id: 2 ** 53 })).toThrow("id is number instead of a whole number");
});

test("a row that can't be read is left out of its list, unless it is the only one", () => {
  const Rows = rowsOf(record({ id: int, name: unread(text) }));
  // The 7 spoils nothing, as `unread` turns it into an empty text.
  const rows = [{ id: 1, name: 7 }, { id: "2" }, null, "3", { id: 4 }];
  expect(Rows.fromJson(rows).map(({ id }) => id)).toEqual([1, 4]);
  // The null row is refused before its index is added, so its message names no place; the 3 in the
  // last one is the index, not the text "3".
  expect(takeLeftOutRows().map(({ message }) => message)).toEqual([
    "1.id is string instead of a whole number",
    "the value is null instead of a row",
    "3 is string instead of an object",
  ]);
  // A list that fails as a whole adds nothing to the left-out rows, which the count in the next
  // test relies on.
  expect(() => Rows.fromJson([{ id: "2" }])).toThrow("0.id is string instead of a whole number");
  expect(() => Rows.fromJson({})).toThrow(UnreadableJson);
});

test("a thing that comes twice is there once, and those without an id are all there", () => {
  const Players = rowsOf(record({ id: anyAsText, name: text }), ({ id }) => id);
  const players = [
    { id: 1, name: "a" },
    { name: "b" },
    { id: 0, name: "c" },
    { id: "1" },
    { name: "d" },
    { id: 0 },
  ];
  // 1 and "1" are the same id once read as text, so only the fourth row goes; the final "0" is an
  // id with an empty name.
  expect(Players.fromJson(players).map(({ id, name }) => id + name)).toEqual(["1a", "b", "0c", "d", "0"]);
  expect(takeLeftOutRows()).toHaveLength(1); // so that a page of a list counts as full
});
