import { Session } from "../core/session.ts";
import { StorageService } from "../core/storage/storage_service.ts";

/** What is stored there of the signed-in user: another one may have signed out where nobody opened a chat. */
export function readForUser(key: string): Record<string, unknown> {
  const { userId } = Session;
  const stored = StorageService.readJsonMap(key);
  return stored?.userId === userId ? stored : { userId };
}
