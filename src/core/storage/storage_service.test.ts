/*
 * Checks `StorageService` over both its stores, the preferences and the keychain: what reading
 * gives for missing, mistyped or unreadable values, and what writing answers when the store
 * refuses. Secrets are read from a map in memory that `open` fills, so the last test loads the
 * modules a second time to go through a start of the app.
 */
import { expect, test, vi } from "vitest";
import { SecureStore } from "../../platform/secure_store.ts";
import { text } from "../json/schema.ts";
import { StorageService } from "./storage_service.ts";

test("what was never stored is empty, what was stored comes back", async () => {
  expect(StorageService.getString("none")).toBe("");
  expect(StorageService.getStringList("none")).toEqual([]);
  expect(StorageService.getBool("none")).toBe(false);
  expect(StorageService.read("none")).toBeNull();
  expect(await StorageService.remove("none")).toBe(true);

  await StorageService.setString("a text", "红星");
  await StorageService.setBool("a switch", true);
  await StorageService.write("a list", ["1", "2"]);
  expect(StorageService.getString("a text")).toBe("红星");
  expect(StorageService.getBool("a switch")).toBe(true);
  expect(StorageService.getStringList("a list")).toEqual(["1", "2"]);
  // The list is there, but a getter answers with its empty value when the stored type is another.
  expect(StorageService.getString("a list")).toBe("");
  await StorageService.remove("a text");
  expect(StorageService.read("a text")).toBeNull();
});

test("what a full phone doesn't store can be read until the app ends", async () => {
  // The first `setItem` succeeds and later ones throw, so `false` is stored and `true` is refused.
  const stored = new Map<string, string>();
  const full = vi.fn().mockImplementationOnce((key, value) => stored.set(key, value));
  full.mockImplementation(() => {
    throw new DOMException("", "QuotaExceededError");
  });
  vi.stubGlobal("localStorage", { getItem: (key: string) => stored.get(key) ?? null, setItem: full });
  expect(await StorageService.setBool("agree", false)).toBe(true);
  expect(await StorageService.setBool("agree", true)).toBe(false);
  // `stored` still holds the older `false`; the refused value has to win over it.
  expect(StorageService.getBool("agree")).toBe(true);
});

test("only an object is read as one, and what can't be read stops nobody", async () => {
  const log = vi.spyOn(console, "log").mockImplementation(() => {});
  await StorageService.writeJson("json", { a: 1 });
  expect(StorageService.readJsonMap("json")).toEqual({ a: 1 });
  // "[1]" parses but is no object, and an empty text isn't parsed at all, so neither is logged.
  for (const text of ["[1]", ""]) {
    await StorageService.setString("json", text);
    expect(StorageService.readJsonMap("json")).toBeNull();
  }
  expect(log).not.toHaveBeenCalled();
  await StorageService.setString("json", "{");
  expect(StorageService.readJsonMap("json")).toBeNull();
  expect(log).toHaveBeenCalledWith("get json err ", expect.any(SyntaxError));
  // Here `text` is the imported schema, not the loop's string. `readModel` meets the same parse
  // error but gives null without logging it.
  expect(StorageService.readModel("json", text)).toBeNull();
});

// Each row is the raw stored text and what `read` makes of it; a list keeps its strings and drops
// the rest.
test.each([
  ["null", null],
  ['{"a":1}', null],
  ['["a",null,1]', ["a"]],
  ["{", null],
])("of %s, which no version of the app has written, %s can be read", (stored, value) => {
  vi.stubGlobal("localStorage", { getItem: () => stored });
  expect(StorageService.read("a key")).toEqual(value);
});

test("the login lies in the keychain and can be read at once", async () => {
  const writing = StorageService.setString("token", "first");
  // Sent while the first write is still under way. The map is set before the keychain is asked, so
  // the next line already reads "second".
  StorageService.setString("token", "second");
  expect(StorageService.getString("token")).toBe("second");
  expect(await writing).toBe(true);
  expect(await SecureStore.get("token")).toBe("second");

  vi.resetModules(); // the app starts again
  // Imported after the reset, so that the spy sits on the same new `SecureStore` that the
  // restarted service will use.
  const keychain = await import("../../platform/secure_store.ts");
  vi.spyOn(keychain.SecureStore, "get").mockImplementation(async (name) => {
    if (name === "userInfo") throw new Error("damaged");
    return "second";
  });
  const { StorageService: restarted } = await import("./storage_service.ts");
  // Before `open` there is no map, and reading a secret throws rather than passing for signed out.
  expect(() => restarted.getString("token")).toThrow("not open");
  await restarted.open();
  expect(restarted.getString("token")).toBe("second");
  // The failure of `userInfo` is caught and the map is kept, so `token`, read before it, survives.
  expect(restarted.getString("userInfo")).toBe("");
});
