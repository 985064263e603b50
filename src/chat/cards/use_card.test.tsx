/*
 * Runs `useCard` with a real `OrderCard` against a fake backend and fake timers, to show that a
 * lost order card is asked for again only while a view of it is mounted.
 */
import { act, renderHook } from "@testing-library/react";
import { expect, test, vi } from "vitest";
import type { ApiResponse } from "../../core/net/api_response.ts";
import { accept, fakeBackend, unreachable } from "../../core/testing/fake_backend.ts";
import { Emitter } from "../../kit/emitter.ts";
import type { ChatController } from "../conversation/chat_controller.ts";
import type { ChatMessage } from "../conversation/chat_message.ts";
import { ChatMessageContentType } from "../model/message_codes.ts";
import { OrderCard } from "./order_card.ts";
import { useCard } from "./use_card.ts";

test("a card that got lost is asked for while one sees it, also when the chat is opened again", async () => {
  vi.useFakeTimers();
  let reply: ApiResponse<unknown> = unreachable;
  const calls = fakeBackend({ "/plan/app-plan-do/planList": () => reply });
  const message = { id: 1, type: ChatMessageContentType.orderPlan, content: "3" } as ChatMessage;
  // Both chats share this map, so the second view gets the card the first one made for message 1.
  const kept = { cards: new Map() };
  const openChat = () => {
    const chat = { kept, visits: new Emitter() } as unknown as ChatController;
    return renderHook(() => useCard(chat, message, () => new OrderCard(message)));
  };
  const pass = (seconds: number) => act(() => vi.advanceTimersByTimeAsync(seconds * 1_000));
  const first = openChat();
  await pass(1);
  first.unmount();
  await pass(20);
  // Counted after a pause, so a request soon after unmounting is tolerated; the next 200 seconds
  // must add none.
  const asked = calls.length;
  await pass(200);
  expect(calls.length).toBe(asked);
  const second = openChat();
  await pass(1);
  expect(second.result.current.loaded.state).toBe("failure");
  // The backend reads `reply` at each request, so the mounted card must recover without another
  // visit.
  reply = accept([{ planId: 3 }]);
  await pass(100);
  expect(second.result.current.loaded.state).toBe("success");
  second.unmount();
});
