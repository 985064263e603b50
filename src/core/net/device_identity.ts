import { SecureStore } from "../../platform/secure_store.ts";
import { StorageService } from "../storage/storage_service.ts";

/** The two ids under which the backend knows this phone. */
export const DeviceIdentityStore = {
  /** Lasts until the user logs out. Older versions of the app kept it in the keychain. */
  async uuid(): Promise<string> {
    try {
      const stored = StorageService.getString("uuid");
      if (stored !== "") return stored;
      const kept = await SecureStore.get("uuid");
      const uuid = StorageService.getString("uuid") || kept || timeBasedUuid(); // others may have asked meanwhile
      await StorageService.setString("uuid", uuid);
      if (kept) await SecureStore.put("uuid", "");
      return uuid;
    } catch {
      return timeBasedUuid();
    }
  },

  /** The next user of this phone is not taken for the last one. */
  async forgetUuid(): Promise<void> {
    await StorageService.remove("uuid");
    await SecureStore.put("uuid", "").catch(() => {});
  },

  /** Lasts as long as the app is installed. */
  async installId(): Promise<string> {
    const fresh = timeBasedUuid();
    try {
      const kept = StorageService.getString("slhid") || (await SecureStore.get("slhid"));
      const stored = StorageService.getString("slhid") || kept; // others may have asked meanwhile
      if (!stored) void StorageService.setString("slhid", fresh); // no call has to wait for that
      return stored || fresh;
    } catch {
      return fresh;
    }
  },
};

/** Between 15 October 1582, where the time of a UUID begins, and 1970. */
const uuidEpochMs = 12_219_292_800_000n;

/** A UUID of version 1; a random number stands for the network card's. */
function timeBasedUuid(): string {
  const [tick = 0] = crypto.getRandomValues(new Uint16Array(1));
  const steps = (BigInt(Date.now()) + uuidEpochMs) * 10_000n + BigInt(tick % 10_000); // of 100 nanoseconds
  const time = steps.toString(16).padStart(15, "0");
  const rest = crypto.getRandomValues(new Uint8Array(8));
  rest[0] = (rest[0]! & 0x3f) | 0x80; // the variant
  rest[2]! |= 1; // marks the number as no network card's
  const hex = Array.from(rest, (byte) => byte.toString(16).padStart(2, "0")).join("");
  return `${time.slice(7)}-${time.slice(3, 7)}-1${time.slice(0, 3)}-${hex.slice(0, 4)}-${hex.slice(4)}`;
}
