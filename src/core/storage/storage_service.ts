import { Preferences, type PreferenceValue } from "../../platform/preferences.ts";
import { SecureStore } from "../../platform/secure_store.ts";
import { isJsonMap, type Schema } from "../json/schema.ts";

/** These lie in the keychain; everything else in the preferences. */
const secretKeys = ["token", "userInfo", "slhid"];

/** The app's one access to its stored settings. Reading is immediate; what is secret has to be opened first, at start-up. */
class Storage {
  /** Told the key of a preference that another window of the app has changed. */
  readonly changedElsewhere = Preferences.changedElsewhere;
  private opening: Promise<void> | undefined;
  private secrets: Map<string, string> | undefined;

  open(): Promise<void> {
    this.opening ??= this.readSecrets();
    return this.opening;
  }

  /** Reads the keychain again, after another window has written to it. */
  reopen(): Promise<void> {
    this.opening = this.readSecrets();
    return this.opening;
  }

  /** The value as it was stored; null when there is none. */
  read(key: string): PreferenceValue | null {
    return secretKeys.includes(key) ? (this.openedSecrets.get(key) ?? null) : Preferences.read(key);
  }
  getString(key: string): string {
    const value = this.read(key);
    return typeof value === "string" ? value : "";
  }
  getBool(key: string): boolean {
    return this.read(key) === true;
  }
  getStringList(key: string): string[] {
    const value = this.read(key);
    return Array.isArray(value) ? value : [];
  }
  /** Null when nothing is stored there, or something else than an object. */
  readJsonMap(key: string): Record<string, unknown> | null {
    try {
      const text = this.getString(key);
      const json: unknown = text === "" ? null : JSON.parse(text);
      return isJsonMap(json) ? json : null;
    } catch (error) {
      console.log("get json err ", error);
      return null;
    }
  }
  /** A stored record; null when there is none, or one of an older version that can't be read any more. */
  readModel<T>(key: string, model: Schema<T>): T | null {
    const text = this.getString(key);
    try {
      return text === "" ? null : model.fromJson(JSON.parse(text));
    } catch {
      return null;
    }
  }

  /** Writing and removing tell whether they succeeded; what was written can be read at once. */
  async write(key: string, value: PreferenceValue): Promise<boolean> {
    if (!secretKeys.includes(key)) return Preferences.write(key, value);
    this.openedSecrets.set(key, String(value));
    return succeeded(SecureStore.put(key, String(value)));
  }
  setString(key: string, value: string): Promise<boolean> {
    return this.write(key, value);
  }
  setBool(key: string, value: boolean): Promise<boolean> {
    return this.write(key, value);
  }
  async writeJson(key: string, value: unknown): Promise<boolean> {
    return this.write(key, JSON.stringify(value));
  }
  async remove(key: string): Promise<boolean> {
    if (secretKeys.includes(key)) {
      this.openedSecrets.delete(key);
      return succeeded(SecureStore.remove(key));
    }
    Preferences.remove(key);
    return true;
  }

  private get openedSecrets(): Map<string, string> {
    if (!this.secrets) throw new Error("StorageService is not open yet");
    return this.secrets;
  }

  /** A keychain that can't be read doesn't keep the app from starting: nobody is signed in then. */
  private async readSecrets(): Promise<void> {
    const secrets = new Map<string, string>();
    const read = async (key: string) => {
      const value = await SecureStore.get(key);
      if (value !== null) secrets.set(key, value);
    };
    try {
      await Promise.all(secretKeys.map(read));
    } catch (error) {
      console.debug("The keychain can't be read", error);
    }
    this.secrets = secrets;
  }
}

const succeeded = (work: Promise<unknown>): Promise<boolean> =>
  work.then(
    () => true,
    () => false,
  );

export const StorageService = new Storage();
