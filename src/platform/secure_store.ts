/** What a `Map` does, now or later. */
interface Vault {
  get(name: string): string | undefined | Promise<string | undefined>;
  set(name: string, value: string): unknown;
  delete(name: string): unknown;
}

interface Sealed {
  iv: Uint8Array<ArrayBuffer>;
  cipher: ArrayBuffer;
}

async function openVault(onClose: () => void): Promise<Vault> {
  // Browsers encrypt only for pages that came over HTTPS or from this device: elsewhere secrets end with the page.
  if (!globalThis.indexedDB || !crypto.subtle) return new Map<string, string>();
  const opening = indexedDB.open("secure_store", 1);
  /** The database is being made: there is nothing in it, and a first start needn't wait until it stands on the disk. */
  let isNew = false;
  const made = new Promise<void>((resolve) => {
    opening.onupgradeneeded = () => {
      opening.result.createObjectStore("keys");
      opening.result.createObjectStore("values");
      isNew = true;
      resolve();
    };
  });
  const opened = settled(opening).then((database) => {
    database.onclose = onClose; // some phones end the storage of an app that is in the background
    isNew = false;
    return database;
  });
  type Name = "keys" | "values";
  const read = async (name: Name, key: string) =>
    settled((await opened).transaction(name, "readonly").objectStore(name).get(key));
  const write = async (name: Name, act: (store: IDBObjectStore) => IDBRequest) =>
    written(act((await opened).transaction(name, "readwrite").objectStore(name)));

  const readKey = async (): Promise<CryptoKey> => {
    const stored: CryptoKey | undefined = await read("keys", "key");
    if (stored) return stored;
    // Not extractable: the browser works with this key but shows it to nobody.
    const key = await crypto.subtle.generateKey({ name: "AES-GCM", length: 256 }, false, [
      "encrypt",
      "decrypt",
    ]);
    const store = (await opened).transaction("keys", "readwrite").objectStore("keys");
    const other: CryptoKey | undefined = await settled(store.get("key")); // another window may be starting, too
    if (!other) await written(store.put(key, "key"));
    return other ?? key;
  };
  const key = readKey(); // it comes together with the first values
  key.catch(onClose);
  await Promise.race([made, opened]);
  return {
    get: async (name) => {
      const sealed: Sealed | undefined = isNew ? undefined : await read("values", name);
      return sealed && unseal(await key, sealed);
    },
    set: async (name, value) => {
      const sealed = await seal(await key, value);
      await write("values", (store) => store.put(sealed, name));
    },
    delete: (name) => write("values", (store) => store.delete(name)),
  };
}

/**
 * A browser whose storage has got stuck says nothing at all: in Safari a page that was left while it wrote, and is kept for the
 * way back, blocks the next. The app has to start without it, and a login has to end.
 */
const patienceMs = 3_000;

function inTime<T>(answer: Promise<T>): Promise<T> {
  let patience: ReturnType<typeof setTimeout>;
  const silence = new Promise<never>((_, reject) => {
    patience = setTimeout(() => reject(new Error("The keychain doesn't answer")), patienceMs);
  });
  return Promise.race([answer, silence]).finally(() => clearTimeout(patience));
}

const settled = <T>(request: IDBRequest<T>) =>
  new Promise<T>((resolve, reject) => {
    request.onsuccess = () => resolve(request.result);
    request.onerror = () => reject(request.error);
  });

/** A full disk shows only when the transaction ends. */
const written = (request: IDBRequest) =>
  new Promise<void>((resolve, reject) => {
    const { transaction } = request;
    transaction!.oncomplete = () => resolve();
    transaction!.onabort = () => reject(transaction!.error ?? request.error);
  });

async function seal(key: CryptoKey, value: string): Promise<Sealed> {
  const iv = crypto.getRandomValues(new Uint8Array(12));
  return {
    iv,
    cipher: await crypto.subtle.encrypt({ name: "AES-GCM", iv }, key, new TextEncoder().encode(value)),
  };
}

async function unseal(key: CryptoKey, sealed: Sealed): Promise<string | undefined> {
  return crypto.subtle.decrypt({ name: "AES-GCM", iv: sealed.iv }, key, sealed.cipher).then(
    (bytes) => new TextDecoder().decode(bytes),
    () => undefined,
  );
}

/**
 * The keychain: short secrets, encrypted where they lie. Writing waits for the calls before it, and reading for what was
 * written before.
 */
class Keychain {
  private vault: Promise<Vault> | undefined;
  private last: Promise<unknown> = Promise.resolve();
  private lastWriting: Promise<unknown> = Promise.resolve();

  /** Null when there is no such entry, or none that can be read any more. */
  get(name: string): Promise<string | null> {
    const reading = this.after(this.lastWriting, async (vault) => (await vault.get(name)) ?? null);
    this.last = Promise.allSettled([this.last, reading]);
    return reading;
  }

  put(name: string, value: string): Promise<void> {
    return this.write(async (vault) => {
      await vault.set(name, value);
    });
  }

  remove(name: string): Promise<void> {
    return this.write(async (vault) => {
      await vault.delete(name);
    });
  }

  private write(action: (vault: Vault) => Promise<void>): Promise<void> {
    const writing = this.after(this.last, action);
    this.lastWriting = writing.catch(() => {});
    this.last = this.lastWriting;
    return writing;
  }

  private async after<T>(earlier: Promise<unknown>, action: (vault: Vault) => Promise<T>): Promise<T> {
    await earlier;
    this.vault ??= this.open();
    return inTime(action(await this.vault));
  }

  /** One that opens late serves the calls from then on; after a failure or an end the next call opens it again. */
  private open(): Promise<Vault> {
    const forget = () => {
      this.vault = undefined;
    };
    const opening = openVault(forget);
    opening.then(() => {
      this.vault = opening;
    }, forget);
    return inTime(opening);
  }
}

export const SecureStore = new Keychain();
