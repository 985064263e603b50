import type { Schema } from "../../core/json/schema.ts";
import { Session } from "../../core/session.ts";
import { StorageService } from "../../core/storage/storage_service.ts";

const mostRecords = 99;

/** What cards have shown, by message: it stands there at once when the chat is opened again. */
export class CardStore<T> {
  private records: Record<string, unknown> | undefined;

  constructor(
    private readonly key: string,
    private readonly model: Schema<T>,
  ) {
    Session.whenUserLeaves(() => {
      this.records = undefined;
      return StorageService.remove(key);
    });
  }

  read(messageId: string): T | null {
    this.records ??= StorageService.readJsonMap(this.key) ?? {};
    try {
      return messageId in this.records ? this.model.fromJson(this.records[messageId]) : null;
    } catch {
      return null; // of an older version
    }
  }

  write(messageId: string, record: T): void {
    const others = Object.entries(this.records ?? {}).filter(([id]) => id !== messageId);
    const kept = [...others, [messageId, this.model.toJson(record)]].slice(-mostRecords);
    this.records = Object.fromEntries(kept);
    void StorageService.writeJson(this.key, this.records);
  }
}
