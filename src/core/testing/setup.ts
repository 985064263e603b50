import { beforeEach } from "vitest";
import { StorageService } from "../storage/storage_service.ts";

// Every test starts signed out, with the storage open.
beforeEach(async () => {
  await StorageService.open();
  await StorageService.remove("token");
  await StorageService.remove("userInfo");
});
