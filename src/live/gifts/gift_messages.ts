/*
 * Turns the gift events of a room into messages with the gift's full data, which it looks up in
 * the catalog. Effects and notices both listen through it.
 */
import { parseIntOrZero } from "../../core/json/schema.ts";
import { Container } from "../../kit/container.ts";
import type { Disposable } from "../../kit/disposable.ts";
import type { LivePageController } from "../room/live_page_controller.ts";
import { isUser, type RoomMessage } from "../room/room_message.ts";
import { LiveGiftCatalog } from "./gift_catalog.ts";
import type { LiveGiftMessage } from "./gift_models.ts";

/** Tells what is given in a room. A gift that the app doesn't know isn't told. */
export const listenForGifts = (
  { messages }: LivePageController,
  hear: (message: LiveGiftMessage) => void,
): Disposable =>
  messages.events.on(async (event) => {
    if (event.kind !== "showGift") return;
    const message = await readGiftMessage(event.message);
    if (message) hear(message);
  });

async function readGiftMessage(line: RoomMessage): Promise<LiveGiftMessage | null> {
  const catalog = Container.find(LiveGiftCatalog);
  // Without this wait, a gift given before the catalog has come would be taken for an unknown one.
  await catalog.ensureLoaded();
  // In such a line the id is the gift's. A text like "abc" counts as one gift, "3" as three.
  const gift = catalog.giftById(line.id);
  const { userId, userName, userLogo } = line;
  return gift ? { gift, userName, userLogo, count: countOf(line), isOwn: isUser(userId) } : null;
}

/** How many were given at once. */
export const countOf = ({ message }: RoomMessage): number => Math.max(1, parseIntOrZero(message));
