import { Emitter } from "../kit/emitter.ts";

export type PreferenceValue = string | number | boolean | string[];

const prefix = "preference:";

/** Where there is no storage, or it is closed to us, values last as long as the page. */
function openStore(): Pick<Storage, "getItem" | "setItem" | "removeItem"> {
  try {
    localStorage.getItem(prefix);
    return localStorage;
  } catch {
    const values = new Map<string, string>();
    return {
      getItem: (key) => values.get(key) ?? null,
      setItem: (key, value) => values.set(key, value),
      removeItem: (key) => values.delete(key),
    };
  }
}

const store = openStore();

/** Told the key of what another window of the app has written or removed. */
const changedElsewhere = new Emitter<string>();
if (typeof window !== "undefined") {
  addEventListener("storage", ({ key }) => {
    if (key?.startsWith(prefix)) changedElsewhere.emit(key.slice(prefix.length));
  });
}

/** Small settings that outlive the app. What is secret belongs into `SecureStore`. */
export const Preferences = {
  changedElsewhere,

  /** Null when nothing is stored there, or nothing that can be read any more. */
  read(key: string): PreferenceValue | null {
    try {
      return JSON.parse(store.getItem(prefix + key) ?? "null");
    } catch {
      return null;
    }
  },

  /** False when the store is full. */
  write(key: string, value: PreferenceValue): boolean {
    try {
      store.setItem(prefix + key, JSON.stringify(value));
      return true;
    } catch {
      return false;
    }
  },

  remove(key: string): void {
    store.removeItem(prefix + key);
  },
};
