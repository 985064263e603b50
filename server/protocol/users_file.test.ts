/*
 * Carries accounts from one start to the next: each `restart` builds new `Users` from whatever the
 * file at `path` holds, and a test has to write the records itself before it restarts. Each test
 * gets a fresh temporary folder.
 */
import { mkdtempSync, readFileSync, rmSync, writeFileSync } from "node:fs";
import { tmpdir } from "node:os";
import { join } from "node:path";
import { afterEach, beforeEach, expect, test } from "vitest";
import { Users, userPart } from "../users.ts";
import { UsersFile } from "./users_file.ts";

let folder: string;
let path: string;

beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), "users-"));
  // The folder "demo" doesn't exist yet, so `write` has to create it.
  path = join(folder, "demo", "users");
});
afterEach(() => rmSync(folder, { recursive: true }));

const restart = () => new Users(new UsersFile(path).read());

test("users, their logins and what features keep of them outlive the process", () => {
  const users = restart();
  const user = users.create({ name: "小林" });
  const token = users.signIn(user);
  userPart("notes", () => ({ read: new Set([1]) }))(user).read.add(2);
  new UsersFile(path).write(users.records);
  // Latin-1 turns each byte into one character, so a token stored as plain text would show up
  // among the binary data.
  expect(readFileSync(path, "latin1")).not.toContain(token);

  const known = restart().withToken(token)!;
  expect(known).toMatchObject({ id: user.id, name: "小林" });
  // The feature has learnt to keep more since.
  const notes = userPart("notes", () => ({ read: new Set<number>(), written: ["none"] }))(known);
  // Stored members win over fresh ones: `read` keeps its 2, while `written` comes from the new
  // beginning.
  expect(notes).toEqual({ read: new Set([1, 2]), written: ["none"] });
  expect(restart().create({}).id).not.toBe(user.id);
});

test("an unreadable file is a first start", () => {
  new UsersFile(path).write(restart().records);
  writeFileSync(path, "broken");
  expect(restart().findBy(({ phone }) => phone === "13800000001")).toBeDefined();
});
