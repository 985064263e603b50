import { beforeEach } from "vitest";
import { Session } from "../session.ts";
import { StorageService } from "../storage/storage_service.ts";

// Every test starts signed out, with the storage open.
beforeEach(async () => {
  Session.token = "";
  Session.userId = "";
  await StorageService.open();
  for (const key of ["login_mark", "token", "userInfo"]) await StorageService.remove(key);
});
