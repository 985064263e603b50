import { useEffect, useReducer } from "react";
import type { ChatController } from "../conversation/chat_controller.ts";
import type { ChatMessage } from "../conversation/chat_message.ts";
import type { Card } from "./card.ts";

/** The card of a message, which was made for the first view of it. Rows come and go with the screen. */
export function useCard<T extends Card<unknown>>(
  { kept }: ChatController,
  message: ChatMessage,
  make: (message: ChatMessage) => T,
): T {
  const card = (kept.cards.get(message.id) as T | undefined) ?? make(message);
  kept.cards.set(message.id, card);
  const [, redraw] = useReducer((count: number) => count + 1, 0);
  useEffect(() => {
    const listener = card.changes.on(redraw);
    card.see();
    return () => listener.dispose();
  }, [card]);
  return card;
}
