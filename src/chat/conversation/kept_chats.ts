import { emptyIfUnreadable, type Infer, listOf, optional, record, text } from "../../core/json/schema.ts";
import { Session } from "../../core/session.ts";
import { StorageService } from "../../core/storage/storage_service.ts";
import { Emitter } from "../../kit/emitter.ts";
import { Service } from "../../kit/service.ts";
import { Single } from "../../kit/tasks.ts";
import { readForUser } from "../stored_for_user.ts";
import type { ChatMessage } from "./chat_message.ts";
import type { ConversationId } from "./chats_in_front.ts";
import { Draft, SentText } from "./draft.ts";
import { SelectedMention } from "./mention_ranges.ts";

/** What stays of a conversation when its chat is closed. */
export interface KeptChat {
  /** Under which it is kept. */
  name: string;
  messages: readonly ChatMessage[];
  readonly draft: Draft;
  /** Of the group: it stays away until there is another one. */
  closedNotice: string;
  /** One text at a time, also when the chat was left and opened again meanwhile. */
  readonly sending: Single;
  /** The messages that are shown, after each change. */
  readonly shown: Emitter<readonly ChatMessage[]>;
  /** What the cards have loaded and unfolded, by message. */
  readonly cards: Map<number, unknown>;
  /** Of pictures that came without their size. */
  readonly seenSizes: Map<number, { width: number; height: number }>;
}

const draftsKey = "chat_drafts";

/** What of a conversation outlives the app. */
const StoredChat = record({
  text,
  mentions: listOf(SelectedMention),
  sent: optional(SentText),
  closedNotice: text,
});
type StoredChat = Infer<typeof StoredChat>;

/** The conversations of the user, until he signs out. */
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
    const stored = emptyIfUnreadable(StoredChat).fromJson(readForUser(draftsKey)[name]);
    const chat: KeptChat = {
      name,
      messages: [],
      draft: new Draft(stored, () => chats === this.chats && store(chat)),
      closedNotice: stored.closedNotice,
      sending: new Single(),
      shown: new Emitter(),
      cards: new Map(),
      seenSizes: new Map(),
    };
    chats.set(name, chat);
    return chat;
  }

  closeNotice(chat: KeptChat, notice: string): void {
    chat.closedNotice = notice;
    void store(chat);
  }

  /** Another service goes on with the conversation: the user finds there what he was writing. */
  move(chat: KeptChat, to: ConversationId): void {
    const name = nameOf(to);
    if (chat.name === name || this.chats.get(chat.name) !== chat) return;
    const begunThere = this.of(to).draft.text;
    void write(chat.name, undefined);
    this.chats.delete(chat.name);
    this.chats.set(name, chat);
    chat.name = name;
    chat.draft.write(chat.draft.isBlank ? begunThere : chat.draft.text, chat.draft.mentions);
  }
}

const nameOf = ({ kind, id }: ConversationId): string => `${kind} ${id}`;

function store({ name, draft: { text, mentions, sent }, closedNotice }: KeptChat): Promise<boolean> {
  const isEmpty = text === "" && !sent && closedNotice === "";
  return write(name, isEmpty ? undefined : { text, mentions: [...mentions], sent, closedNotice });
}

const write = (name: string, chat: StoredChat | undefined): Promise<boolean> =>
  StorageService.writeJson(draftsKey, { ...readForUser(draftsKey), [name]: chat });
