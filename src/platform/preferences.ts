import { Emitter } from "../kit/emitter.ts";

export type PreferenceValue = string | number | boolean | string[];

const prefix = "preference:";

/** What the phone can't store, because that is full or closed to us, lasts as long as the page. */
const unstored = new Map<string, string>();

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
      const value: unknown = JSON.parse(unstored.get(key) ?? localStorage.getItem(prefix + key) ?? "null");
      if (Array.isArray(value)) return value.filter((entry) => typeof entry === "string");
      return typeof value === "object" ? null : (value as PreferenceValue);
    } catch {
      return null;
    }
  },

  /** False when it won't outlive the page. */
  write(key: string, value: PreferenceValue): boolean {
    const text = JSON.stringify(value);
    try {
      localStorage.setItem(prefix + key, text);
      unstored.delete(key);
      return true;
    } catch {
      unstored.set(key, text);
      return false;
    }
  },

  remove(key: string): void {
    unstored.delete(key);
    try {
      localStorage.removeItem(prefix + key);
    } catch {} // there is nothing then
  },
};
