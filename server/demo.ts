import { Backend } from "./backend.ts";
import { accountEndpoints } from "./features/account.ts";
import { agreementPages } from "./features/agreements.ts";
import { captchaEndpoints } from "./features/captcha.ts";
import { configEndpoints } from "./features/config.ts";
import { followEndpoints } from "./features/follows.ts";
import { liveRoomEndpoints } from "./features/live_rooms.ts";
import { loginEndpoints } from "./features/login.ts";
import { matchDetailEndpoints } from "./features/match_details.ts";
import { matchEndpoints } from "./features/matches.ts";
import { SmsCodes } from "./features/sms_codes.ts";
import { uploadEndpoints } from "./features/uploads.ts";
import { VendorCodes } from "./features/vendor_codes.ts";
import { walletEndpoints } from "./features/wallet.ts";
import type { Sockets } from "./protocol/sockets.ts";
import { createWorld } from "./world/world.ts";

/** The backend as it is at the start. Everything it remembers lives in what is made here. */
export function createBackend(sockets?: Sockets): Backend {
  const backend = new Backend(sockets);
  const smsCodes = new SmsCodes();
  const vendorCodes = new VendorCodes();
  configEndpoints(backend);
  agreementPages(backend);
  uploadEndpoints(backend);
  captchaEndpoints(backend);
  loginEndpoints(backend, smsCodes, vendorCodes);
  accountEndpoints(backend, smsCodes, vendorCodes);
  walletEndpoints(backend);
  const world = createWorld();
  matchEndpoints(backend, world);
  matchDetailEndpoints(backend, world);
  liveRoomEndpoints(backend, world);
  followEndpoints(backend, world);
  return backend;
}
