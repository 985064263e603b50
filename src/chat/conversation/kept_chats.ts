import { Session } from "../../core/session.ts";
import { StorageService } from "../../core/storage/storage_service.ts";
import { Service } from "../../kit/service.ts";
import { Single } from "../../kit/tasks.ts";
import type { ChatMessage } from "./chat_message.ts";
import type { ConversationId } from "./chats_in_front.ts";
import { Draft, type StoredDraft } from "./draft.ts";

/** What stays of a conversation when its chat is closed. */
export interface KeptChat {
  messages: readonly ChatMessage[];
  readonly draft: Draft;
  /** One text at a time, also when the chat was left and opened again meanwhile. */
  readonly sending: Single;
  /** What the cards have loaded and unfolded, by message. */
  readonly cards: Map<number, unknown>;
  /** Of pictures that came without their size. */
  readonly seenSizes: Map<number, { width: number; height: number }>;
}

const draftsKey = "chat_drafts";

/** The conversations of the user, until he signs out. What he was writing also outlives the app. */
export class KeptChats extends Service {
  private chats = new Map<string, KeptChat>();

  override onInit(): void {
    this.own(
      Session.whenUserLeaves(() => {
        this.chats = new Map();
        return StorageService.remove(draftsKey);
      }),
    );
  }

  of({ kind, id }: ConversationId): KeptChat {
    const { chats } = this;
    const key = `${kind} ${id}`;
    const known = chats.get(key);
    if (known) return known;
    const stored = storedDrafts()[key] as StoredDraft | undefined;
    const draft = new Draft(stored, (draft) => chats === this.chats && store(key, draft));
    const chat = {
      messages: [],
      draft,
      sending: new Single(),
      cards: new Map(),
      seenSizes: new Map(),
    };
    chats.set(key, chat);
    return chat;
  }
}

/** Those of the user: another one may have signed out where nobody opened a chat. */
function storedDrafts(): Record<string, unknown> {
  const stored = StorageService.readJsonMap(draftsKey);
  return stored?.userId === Session.userId ? stored : { userId: Session.userId };
}

function store(key: string, { text, sent }: StoredDraft): Promise<boolean> {
  const { [key]: _, ...others } = storedDrafts();
  const isEmpty = text === "" && !sent;
  return StorageService.writeJson(draftsKey, isEmpty ? others : { ...others, [key]: { text, sent } });
}
