import { useContext, useEffect, useReducer } from "react";
import { PartContext } from "../../kit/sight.tsx";
import type { ChatController } from "../conversation/chat_controller.ts";
import type { ChatMessage } from "../conversation/chat_message.ts";
import type { Card } from "./card.ts";

/** The card of a message, which was made for the first view of it. Rows come and go with the screen. */
export function useCard<T extends Card<unknown>>(
  chat: ChatController,
  message: ChatMessage,
  make: (message: ChatMessage) => T,
): T {
  const { kept, visits } = chat;
  const card = (kept.cards.get(message.id) as T | undefined) ?? make(message);
  kept.cards.set(message.id, card);
  const [, redraw] = useReducer((count: number) => count + 1, 0);
  const part = useContext(PartContext);
  useEffect(() => {
    const listeners = [card.changes.on(redraw), visits.on(() => card.see())];
    card.see();
    card.viewers.add(part);
    return () => {
      card.viewers.remove(part);
      for (const listener of listeners) listener.dispose();
    };
  }, [card, visits, part]);
  return card;
}
