import { emptyIfUnreadable } from "../../core/json/schema.ts";
import { Session } from "../../core/session.ts";
import { StorageService } from "../../core/storage/storage_service.ts";
import { Service } from "../../kit/service.ts";
import { Single } from "../../kit/tasks.ts";
import { readForUser } from "../stored_for_user.ts";
import type { ChatMessage } from "./chat_message.ts";
import type { ConversationId } from "./chats_in_front.ts";
import { Draft, StoredDraft } from "./draft.ts";

/** What stays of a conversation when its chat is closed. */
export interface KeptChat {
  /** Under which it is kept. */
  name: string;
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

  of(conversation: ConversationId): KeptChat {
    const { chats } = this;
    const name = nameOf(conversation);
    const known = chats.get(name);
    if (known) return known;
    const stored = emptyIfUnreadable(StoredDraft).fromJson(readForUser(draftsKey)[name]);
    const chat: KeptChat = {
      name,
      messages: [],
      draft: new Draft(stored, (draft) => chats === this.chats && store(chat.name, draft)),
      sending: new Single(),
      cards: new Map(),
      seenSizes: new Map(),
    };
    chats.set(name, chat);
    return chat;
  }

  /** Another service goes on with the conversation: the user finds there what he was writing. */
  move(chat: KeptChat, to: ConversationId): void {
    const name = nameOf(to);
    if (chat.name === name || this.chats.get(chat.name) !== chat) return;
    const begunThere = this.of(to).draft.text;
    void store(chat.name, { text: "", sent: null });
    this.chats.delete(chat.name);
    this.chats.set(name, chat);
    chat.name = name;
    chat.draft.write(chat.draft.isBlank ? begunThere : chat.draft.text, chat.draft.mentions);
  }
}

const nameOf = ({ kind, id }: ConversationId): string => `${kind} ${id}`;

function store(name: string, { text, sent }: StoredDraft): Promise<boolean> {
  const { [name]: _, ...others } = readForUser(draftsKey);
  const isEmpty = text === "" && !sent;
  return StorageService.writeJson(draftsKey, isEmpty ? others : { ...others, [name]: { text, sent } });
}
