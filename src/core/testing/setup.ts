import { beforeEach } from "vitest";
import { loadCipher } from "../net/late_cipher.ts";
import { Session } from "../session.ts";
import { StorageService } from "../storage/storage_service.ts";

await loadCipher(); // calls that begin late would end in the next test

// Every test starts signed out, with the storage open.
beforeEach(async () => {
  Session.token = "";
  Session.userId = "";
  await StorageService.open();
  for (const key of ["login_mark", "token", "userInfo"]) await StorageService.remove(key);
});
