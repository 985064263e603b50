import { inTime } from "../../kit/late_files.ts";
import type { GatewayCipher } from "./payload_cipher.ts";

let arriving: Promise<GatewayCipher> | undefined;

/** The cipher of the gateway. It comes with the first call that needs it: the first screen can do without. */
export function loadCipher(): Promise<GatewayCipher> {
  arriving ??= inTime(import("./payload_cipher.ts")).then(
    (file) => file.PayloadCipher,
    (error) => {
      arriving = undefined;
      throw error;
    },
  );
  return arriving;
}
