/** What `Map` does, now or later. */
interface Entries {
  get(key: string): unknown;
  set(key: string, value: unknown): unknown;
  delete(key: string): unknown;
}

interface Sealed {
  iv: Uint8Array<ArrayBuffer>;
  cipher: ArrayBuffer;
}

const settled = <T>(request: IDBRequest<T>) =>
  new Promise<T>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });

async function openEntries(): Promise<Entries> {
  if (!globalThis.indexedDB) return new Map();
  const opening = indexedDB.open("secure_store", 1);
  opening.onupgradeneeded = () => opening.result.createObjectStore("entries");
  const database = await settled(opening);
  const entries = (mode: IDBTransactionMode) => database.transaction("entries", mode).objectStore("entries");
  return {
    get: (key) => settled(entries("readonly").get(key)),
    set: (key, value) => settled(entries("readwrite").put(value, key)),
    delete: (key) => settled(entries("readwrite").delete(key)),
  };
}

async function openVault() {
  const entries = await openEntries();
  let key = (await entries.get("key")) as CryptoKey | undefined;
  if (!key) {
    // Not extractable: the browser works with this key but shows it to nobody.
    key = await crypto.subtle.generateKey({ name: "AES-GCM", length: 256 }, false, ["encrypt", "decrypt"]);
    await entries.set("key", key);
  }
  return { entries, key };
}

/** The keychain: short secrets, encrypted where they lie. Calls take effect in the order in which they were made. */
class Keychain {
  private vault: ReturnType<typeof openVault> | undefined;
  private last: Promise<unknown> = Promise.resolve();

  /** Null when there is no such entry, or none that can be read any more. */
  get(name: string): Promise<string | null> {
    return this.inTurn(async ({ entries, key }) => {
      const sealed = (await entries.get(`value:${name}`)) as Sealed | undefined;
      if (!sealed) return null;
      return crypto.subtle.decrypt({ name: "AES-GCM", iv: sealed.iv }, key, sealed.cipher).then(
        (bytes) => new TextDecoder().decode(bytes),
        () => null,
      );
    });
  }

  put(name: string, value: string): Promise<void> {
    return this.inTurn(async ({ entries, key }) => {
      const iv = crypto.getRandomValues(new Uint8Array(12));
      const cipher = await crypto.subtle.encrypt(
        { name: "AES-GCM", iv },
        key,
        new TextEncoder().encode(value),
      );
      await entries.set(`value:${name}`, { iv, cipher } satisfies Sealed);
    });
  }

  remove(name: string): Promise<void> {
    return this.inTurn(async ({ entries }) => {
      await entries.delete(`value:${name}`);
    });
  }

  private inTurn<T>(action: (vault: Awaited<ReturnType<typeof openVault>>) => Promise<T>): Promise<T> {
    const result = this.last.then(async () => {
      this.vault ??= openVault();
      return action(await this.vault);
    });
    this.last = result.catch(() => {});
    return result;
  }
}

export const SecureStore = new Keychain();
