import { beforeEach } from "vitest";
import { StorageService } from "../storage/storage_service.ts";

// Every test starts signed out, with the storage open.
beforeEach(async () => {
  await StorageService.open();
  for (const key of ["login_mark", "token", "userInfo"]) await StorageService.remove(key);
});
