/*
 * Runs one set of marks against a backend whose replies the test releases one at a time, so that a
 * reply can arrive after the user has changed what it reports.
 */
import { expect, test, vi } from "vitest";
import { int, record } from "./json/schema.ts";
import { AppNetwork } from "./net/api_client.ts";
import { enterAs } from "./testing/enter_as.ts";
import { slowBackend } from "./testing/fake_backend.ts";
import { UserMarks } from "./user_marks.ts";

test("a change of the user's counts beside older records and replies, until a later reply knows better", async () => {
  vi.useFakeTimers();
  const { answer } = slowBackend();
  const booked = new UserMarks<number>();
  const model = booked.learnFrom(record({ id: int, booked: int }), (room) => [room.id, room.booked === 1]);
  const ask = (path: string) => AppNetwork.post(`/${path}`, { model });
  const shown = () => [booked.has(1, false), booked.has(2, true), booked.has(3, false)];

  void ask("older");
  booked.set([1], true);
  booked.set([2], false);
  void ask("later");
  // This was asked before both changes, so its 0 for room 1 is dropped; the reply to the question
  // asked after them may overwrite the mark.
  await answer("older", { id: 1, booked: 0 });
  expect(shown()).toEqual([true, false, false]);
  await answer("later", { id: 1, booked: 0 });
  expect(shown()).toEqual([false, false, false]);

  // With the marks gone, each room falls back to its recorded value.
  enterAs("8");
  expect(shown()).toEqual([false, true, false]);
});
