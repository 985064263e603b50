import { type Disposable, disposable } from "../../kit/disposable.ts";
import { Emitter } from "../../kit/emitter.ts";

/** A conversation with a service, or in a group. */
export interface ConversationId {
  kind: "service" | "group";
  id: number;
}

/**
 * What the chats tell of themselves. The list of conversations and the notices follow it; what arrives they hear from the
 * websocket, as the chats do.
 */
class Chats {
  /** The user has seen everything in this conversation, and the backend knows it or is being told. */
  readonly read = new Emitter<ConversationId>();
  /** The chat was left: its last message may be another now. */
  readonly left = new Emitter<ConversationId>();
  private readonly seen = new Set<ConversationId>();

  /** For a chat, while the user sees it. */
  see(conversation: ConversationId): Disposable {
    this.seen.add(conversation);
    return disposable(() => this.seen.delete(conversation));
  }

  /** Whether the user sees this conversation now, so that its messages are neither counted nor announced. */
  isInFront({ kind, id }: ConversationId): boolean {
    return [...this.seen].some((conversation) => conversation.kind === kind && conversation.id === id);
  }

  /** The service with which the user is talking now; 0 when there is none. */
  get serviceInFront(): number {
    return [...this.seen].findLast(({ kind }) => kind === "service")?.id ?? 0;
  }
}

export const ChatsInFront = new Chats();
