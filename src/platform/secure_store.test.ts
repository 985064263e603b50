/*
 * Runs `SecureStore` against a database in memory whose openings succeed late, at once or not at
 * all, as a test lists them. Importing the store after `vi.resetModules()` counts as a new start
 * of the app or as another window, while the database keeps what it holds until the next test. The
 * clock is fake: time passes only where a test advances it or where `vi.waitFor` does so between
 * its tries.
 */
import { afterEach, beforeEach, expect, test, vi } from "vitest";

/** How the next openings of the database end: after so many milliseconds, or with an error. */
let openings: (number | Error)[];
/**
 * Shared by the openings of one test, so that a later start finds what an earlier one has written.
 */
let database: Partial<IDBDatabase>;
/** Whether the next opening makes the database. */
let isNew = false;

/**
 * Answers from a timer even at 0 ms, because the caller sets `onsuccess` only after it has got the
 * request.
 */
const settle = <T extends Partial<IDBRequest>>(request: T, ms = 0) => {
  setTimeout(() => request.onsuccess?.call(request as IDBRequest, new Event("success")), ms);
  return request;
};

function fakeDatabase(): object {
  const stores = { keys: new Map(), values: new Map() };
  // The map changes at once, but only the transaction's `oncomplete` tells of it. Code that waited
  // for `onsuccess` of a write would hang here.
  const writeTo = (write: () => void) => {
    write();
    const transaction: Partial<IDBTransaction> = {};
    setTimeout(() => transaction.oncomplete?.call(transaction as IDBTransaction, new Event("complete")));
    return { transaction };
  };
  const objectStore = (name: keyof typeof stores) => ({
    get: (key: string) => settle({ result: stores[name].get(key) }),
    put: (value: unknown, key: string) => writeTo(() => stores[name].set(key, value)),
    delete: (key: string) => writeTo(() => stores[name].delete(key)),
  });
  return { transaction: () => ({ objectStore }), createObjectStore: () => {} };
}

/** Only who has the key can read it. On a busy machine the real ciphers take longer than a keychain may. */
function stubCiphers(): void {
  // Each call makes another object, and `decrypt` compares keys by identity. A value sealed with a
  // key that has since been replaced is therefore unreadable.
  vi.spyOn(crypto.subtle, "generateKey").mockImplementation(async () => ({}) as never);
  vi.spyOn(crypto.subtle, "encrypt").mockImplementation(async (_, key, text) => ({ key, text }) as never);
  vi.spyOn(crypto.subtle, "decrypt").mockImplementation(async (_, key, sealed) => {
    const { key: ownKey, text } = sealed as unknown as { key: CryptoKey; text: ArrayBuffer };
    if (key !== ownKey) throw new Error("not its key");
    return text;
  });
}

beforeEach(() => {
  stubCiphers();
  vi.resetModules(); // the app starts
  vi.useFakeTimers();
  isNew = false;
  database = fakeDatabase();
  vi.stubGlobal("indexedDB", {
    open: () => {
      // Past the end of the list an opening succeeds without delay.
      const end = openings.shift() ?? 0;
      if (end instanceof Error) throw end;
      const opening: Partial<IDBOpenDBRequest> = { result: database as IDBDatabase };
      // Set before the timer of the success, so the upgrade comes first even when both have no
      // delay.
      if (isNew)
        setTimeout(() => opening.onupgradeneeded?.call(opening as IDBOpenDBRequest, new Event("") as never));
      return settle(opening, end);
    },
  });
});

afterEach(() => {
  vi.unstubAllGlobals();
});

/**
 * A failed read becomes "failed", which tells it apart from the null of an empty place. A failed
 * `put` still rejects, so that `vi.waitFor` tries it again.
 */
const calls = async (name = "token") => {
  const { SecureStore } = await import("./secure_store.ts");
  const failed = () => "failed";
  return {
    put: () => SecureStore.put(name, "secret"),
    get: () => SecureStore.get(name).catch(failed),
    remove: () => SecureStore.remove(name),
  };
};

test("a keychain that was slow or closed once works again", async () => {
  openings = [4_000, new Error("closed")];
  const { put, get } = await calls();
  const reading = get();
  // The opening needs 4,000 ms, so the read has to give up by itself before that.
  await vi.advanceTimersByTimeAsync(3_500);
  expect([await reading, await get()]).toEqual(["failed", "failed"]); // the second one at once
  await vi.waitFor(put);
  await vi.waitFor(async () => expect(await get()).toBe("secret"));

  vi.resetModules();
  const restarted = await calls();
  // Nothing moves the clock during this call, so the failure has to come without a timer.
  expect(await restarted.get()).toBe("failed");
  await vi.waitFor(async () => expect(await restarted.get()).toBe("secret"));
});

test("a keychain that the phone has closed is opened again", async () => {
  openings = [0, 0];
  const { put, get } = await calls();
  await vi.waitFor(put);
  database.onclose?.call(database as IDBDatabase, new Event("close"));
  await vi.waitFor(async () => expect(await get()).toBe("secret"));
  // The old object would still answer in this fake, so only the used-up list proves that the
  // database was opened a second time.
  expect(openings).toEqual([]);
});

test("who signs out right after the login leaves nothing there", async () => {
  openings = [0];
  const { put, get, remove } = await calls();
  // `remove` starts while `put` is still under way, and has to win all the same.
  const written = Promise.all([put(), remove()]);
  await vi.waitFor(() => written);
  await vi.waitFor(async () => expect(await get()).toBeNull());
});

test("nobody waits for ever for a keychain that has got stuck", async () => {
  openings = [0];
  const { put, get } = await calls();
  await vi.waitFor(put);
  // Serves reads and writes alike: neither its `onsuccess` nor the `oncomplete` of its transaction
  // is ever called.
  const request = { transaction: {} };
  database.transaction = () => ({ objectStore: () => ({ get: () => request, put: () => request }) }) as never;
  const ends = Promise.all([put().catch(() => "failed"), get()]);
  await vi.advanceTimersByTimeAsync(10_000);
  expect(await ends).toEqual(["failed", "failed"]);
});

test("a first start doesn't wait for the disk to hear that there is nothing; what it writes is there afterwards", async () => {
  openings = [2_000];
  isNew = true;
  const { put, get } = await calls();
  const reading = get();
  // Enough for the upgrade event, which shows that the database is new, but not for the success
  // after 2,000 ms.
  await vi.advanceTimersByTimeAsync(10);
  const writing = put();
  // Asked after the write has begun, so it has to wait for the secret instead of answering null
  // like the first read.
  const readingAgain = get();
  expect(await reading).toBeNull();
  await vi.advanceTimersByTimeAsync(2_100);
  await vi.waitFor(() => writing);
  await vi.waitFor(async () => expect(await readingAgain).toBe("secret"));
});

test("after a first start in two windows there is what either has written", async () => {
  openings = [0, 0, 0];
  const names = ["token", "slhid"];
  const writings: Promise<void>[] = [];
  for (const name of names) {
    vi.resetModules();
    // The write isn't awaited, so both windows start on an empty database and may each make a key.
    // What they write stays readable only if they end up with the same one.
    writings.push((await calls(name)).put());
  }
  await vi.waitFor(() => Promise.all(writings));
  // A third start, with its own opening, reads both values.
  vi.resetModules();
  for (const name of names) {
    const { get } = await calls(name);
    await vi.waitFor(async () => expect(await get()).toBe("secret"));
  }
});
