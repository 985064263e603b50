/*
 * Runs `FileCache` against a real SQLite in memory, while the network is a map of pictures that
 * the tests fill and empty. Emptying the map makes later downloads fail, so what still comes back
 * was kept on the phone. Awaiting `stored` lets a file be written and its load forgotten; before
 * that, a repeated call only gets the load that is already there.
 */
import { readFileSync } from "node:fs";
import { beforeEach, expect, test, vi } from "vitest";
import { Database } from "../../platform/database.ts";
import { Files } from "../../platform/files.ts";
import { FileCache } from "./file_cache.ts";

const pictures = new Map<string, BodyInit>();
const downloadFile = vi.fn(async (address: string) => {
  const picture = pictures.get(address);
  if (!picture) throw new TypeError("Failed to fetch");
  return new Response(picture);
});

/**
 * Awaited before the tests are registered; the `fetch` it stubs for loading is replaced in
 * `beforeEach`.
 */
const sqlite = await loadSqlite();

// Ids start at 1 again in each new database, and a file's path holds just the cache's name and the
// id, so each test uses cache names of its own.
beforeEach(() => {
  const database = new sqlite.oo1.DB(":memory:");
  vi.spyOn(Database, "run").mockImplementation(async (sql, bind) =>
    database.exec(sql, { bind, rowMode: "object", returnValue: "resultRows" }),
  );
  vi.stubGlobal("fetch", downloadFile.mockClear());
  // Timers stay real, because the cache waits only a limited time for its database.
  vi.useFakeTimers({ now: 0, toFake: ["Date"] });
  pictures.clear();
});

test("a picture is fetched once, for callers at the same time and later ones", async () => {
  pictures.set("/a", png("a"));
  const cache = new FileCache("fetched_once");
  const [first, second] = await Promise.all([cache.contentOf("/a"), cache.contentOf("/a")]);
  pictures.clear();
  expect(second).toBe(first);
  await cache.stored;
  expect(await textOf(await cache.contentOf("/a"))).toBe("a");
  expect(await textOf(await new FileCache("fetched_once").contentOf("/a"))).toBe("a"); // after a restart
  expect(downloadFile).toHaveBeenCalledTimes(1);
});

test("a stale picture is fetched again, and shown while that fails", async () => {
  pictures.set("/a", png("old"));
  const cache = new FileCache("stale", { staleMs: 1000 });
  await cache.contentOf("/a");
  await cache.stored;
  // The picture is valid until 0 + 1000, and a fresh one must end later than now, so at exactly
  // 1000 it is stale.
  vi.setSystemTime(1000);
  pictures.clear();
  expect(await textOf(await cache.contentOf("/a"))).toBe("old");
  pictures.set("/a", png("new"));
  expect(await textOf(await cache.contentOf("/a"))).toBe("new");
  await cache.stored;
  pictures.clear();
  // The record says valid until 1000 + 1000 = 2000, so the file is fresh here whatever `staleMs`
  // the new cache has.
  expect(await textOf(await new FileCache("stale").contentOf("/a"))).toBe("new");
});

test("a picture that can't be fetched gives none and leaves nothing behind", async () => {
  // It arrives with status 200, so only its type gives it away.
  pictures.set("/login_page", new Blob(["<p>Welcome to our Wi-Fi"], { type: "text/html" }));
  const cache = new FileCache("failed");
  expect(await cache.contentOf("/nowhere")).toBeNull();
  expect(await cache.contentOf("/login_page")).toBeNull();
  expect(await Files.list("cache/images/failed")).toEqual([]);
});

test("the picture whose last use is oldest makes room, and clearing removes all of this cache", async () => {
  const cache = new FileCache("full", { maxFiles: 2 });
  const other = new FileCache("other");
  // The last uses end as `/a` 2, `/b` 1 and `/c` 3, so storing `/c` pushes out `/b`, although `/a`
  // was stored first.
  for (const [time, address] of ["/a", "/b", "/a", "/c"].entries()) {
    vi.setSystemTime(time);
    pictures.set(address, png(address));
    await cache.contentOf(address);
    // Without this the second `/a` could be answered by the first load, and its last use would
    // stay 0.
    await cache.stored;
  }
  await other.contentOf("/a");
  await other.stored;
  pictures.clear();
  expect(
    await Promise.all(["/a", "/b", "/c"].map(async (address) => Boolean(await cache.contentOf(address)))),
  ).toEqual([true, false, true]);
  await cache.clear();
  expect(await cache.contentOf("/a")).toBeNull();
  expect(await Files.list("cache/images/full")).toEqual([]);
  expect(await other.contentOf("/a")).not.toBeNull();
});

test("a picture doesn't wait for a slow database", async () => {
  pictures.set("/a", png("a"));
  // A promise that never settles: neither the search nor the storing comes to an end.
  vi.spyOn(Database, "run").mockReturnValue(new Promise(() => {}));
  const cache = new FileCache("slow");
  const picture = await cache.contentOf("/a");
  expect(await textOf(picture)).toBe("a");
  expect(await cache.contentOf("/a")).toBe(picture); // while it is still being stored
});

test("without a working database pictures are shown all the same", async () => {
  pictures.set("/a", png("a"));
  vi.spyOn(Database, "run").mockRejectedValue(new Error("disk is full"));
  expect(await textOf(await new FileCache("broken").contentOf("/a"))).toBe("a");
});

const png = (content: string) => new Blob([content], { type: "image/png" });

const textOf = (file: Blob | null) => file?.text();

/** The real SQLite, which the app runs in a worker. */
async function loadSqlite() {
  const folder = new URL(
    "../../../node_modules/@sqlite.org/sqlite-wasm/sqlite-wasm/jswasm/",
    import.meta.url,
  );
  const headers = { "content-type": "application/wasm" };
  vi.stubGlobal(
    "fetch",
    async () => new Response(readFileSync(new URL("sqlite3.wasm", folder)), { headers }),
  );
  vi.spyOn(console, "warn").mockReturnValue(); // it misses the browser's files
  const { default: load } = await import(/* @vite-ignore */ new URL("sqlite3.mjs", folder).href);
  return load();
}
