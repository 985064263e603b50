import type { Schema } from "../../core/json/schema.ts";
import type { ApiResponse } from "../../core/net/api_response.ts";
import { Session } from "../../core/session.ts";
import { StorageService } from "../../core/storage/storage_service.ts";
import type { ChatMessage } from "../conversation/chat_message.ts";
import { readForUser } from "../stored_for_user.ts";

const mostRecords = 99;

/** Services and groups number their messages apart, so that the id alone could bring the card of another one. */
export const storedAs = ({ id, content }: ChatMessage): string => `${id} ${content}`;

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

  read(name: string): T | null {
    this.records ??= readForUser(this.key);
    try {
      return name in this.records ? this.model.fromJson(this.records[name]) : null;
    } catch {
      return null; // of an older version
    }
  }

  /** Remembers what a card is being told, unless the user has left by then. */
  async keep(name: string, asked: Promise<ApiResponse<T | null>>): Promise<ApiResponse<T | null>> {
    const { userId } = Session;
    const reply = await asked;
    if (reply.success && reply.data && userId === Session.userId) this.write(name, reply.data);
    return reply;
  }

  write(name: string, record: T): void {
    const { userId, [name]: _, ...others } = this.records ?? readForUser(this.key);
    const kept = [...Object.entries(others), [name, this.model.toJson(record)]].slice(-mostRecords);
    this.records = { userId, ...Object.fromEntries(kept) };
    void StorageService.writeJson(this.key, this.records);
  }
}
