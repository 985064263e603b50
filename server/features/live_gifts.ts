/*
 * Serves the gifts of live rooms: their drawings, animations and sounds as files, the price list,
 * the order and a ranking of givers for a room. An order checks room, gift and balance, pays
 * through the shop, whose delivery adds the price to what the user has given in that room, and
 * then tells the room. The ranking reads these sums and mixes in experts whose gifts are thrown by
 * dice.
 */
import { type Content, drawing, Refusal } from "../answers.ts";
import type { Backend } from "../backend.ts";
import { diamondsOf } from "../books.ts";
import { RoomMessageType } from "../room_chats.ts";
import { buy } from "../shop.ts";
import { type User, userPart } from "../users.ts";
import { Dice } from "../world/dice.ts";
import { experts } from "../world/experts.ts";
import { animateGift, drawGift, findGift, type Gift, gifts, playGift } from "../world/gifts.ts";
import { portraitOf } from "../world/pictures.ts";
import { originOf } from "./config.ts";

/** The diamonds that a user has spent on gifts, by the room. */
const givenBy = userPart("gifts", () => ({ rooms: new Map<number, number>() }));

const balanceTooLow = 1002;

export function liveGiftEndpoints(backend: Backend): void {
  const { world } = backend;
  // All three files find their gift by `id` in the query; an unknown one ends in an empty 404
  // before `make` is called.
  const serve = (path: string, make: (gift: Gift) => Content) =>
    backend.serve(path, (query) => {
      const gift = findGift(query.get("id"));
      return gift ? make(gift) : { status: 404, type: "text/plain", body: "" };
    });
  serve("/demo/gift.svg", (gift) => drawing(drawGift(gift)));
  serve("/demo/gift.json", (gift) => ({ type: "application/json", body: JSON.stringify(animateGift(gift)) }));
  serve("/demo/gift.wav", (gift) => ({ type: "audio/wav", body: playGift(gift) }));

  backend.on("/user/app-gift/list", (_, caller) => {
    // `kind` has to be one of the endings served above. A gift without a tune gets an empty
    // `sound` in the list instead of an address.
    const file = ({ id }: Gift, kind: string) => `${originOf(caller)}/demo/gift.${kind}?id=${id}`;
    return gifts.map((gift) => ({
      id: gift.id,
      name: gift.name,
      price: gift.price,
      logo: file(gift, "svg"),
      url: file(gift, "json"),
      sound: gift.tune.length > 0 ? file(gift, "wav") : "",
    }));
  });

  backend.on("/user/app-gift/order", ({ sceneId, giftId }, caller) => {
    const user = backend.member(caller);
    const room = world.rooms.find(sceneId);
    const gift = findGift(giftId);
    if (!room || !gift) throw new Refusal(404, "礼物已下架");
    // Checked before `buy`, so a refused order changes nothing; a balance that equals the price is
    // enough.
    if (diamondsOf(user) < gift.price) throw new Refusal(balanceTooLow, "余额不足");
    const { rooms } = givenBy(user);
    buy(user, "gift", {
      price: gift.price,
      seller: { id: room.expertId, name: room.expertName, logo: room.expertLogo },
      item: { name: gift.name, num: 1 },
      // Gifts to the same room add up: with 5 already given, another gift of 5 makes 10, and the
      // first one starts from 0.
      deliver: () => rooms.set(room.liveId, (rooms.get(room.liveId) ?? 0) + gift.price),
    });
    // Said only after the purchase, so the room hears nothing of an order that was refused.
    backend.roomChats.say(room.liveId, {
      ...giver(user),
      type: RoomMessageType.gift,
      id: gift.id,
      message: "1",
    });
  });

  // The sums are kept under numbers, so `sceneId` must arrive as a number too: a `Map` does not
  // find 901 under the text `901`.
  backend.on("/user/app-gift/userRank", ({ sceneId }) => {
    const members = backend.users.records.users.map((user) => ({
      ...giver(user),
      gold: givenBy(user).rooms.get(sceneId) ?? 0,
    }));
    // Whoever gave nothing is dropped before places are handed out. Equal sums still get
    // successive places, with members ahead of guests, because the sort keeps the order of equals.
    return [...members, ...guestsOf(sceneId)]
      .filter(({ gold }) => gold > 0)
      .sort((a, b) => b.gold - a.gold)
      .map(({ userName, userLogo, gold }, index) => ({ rank: index + 1, userName, userLogo, gold }));
  });
}

const giver = ({ id, name, avatar }: User) => ({ userId: id, userName: name, userLogo: avatar });

/** Others who have given something. */
function guestsOf(roomId: number) {
  // The dice are made from the room's id, without the clock. Each of the first twelve experts
  // joins with a chance of one half, the empty array removing the rest. Halving allows for half
  // diamonds: a throw of 7 becomes 3.5.
  const dice = new Dice("gifts", roomId);
  return experts
    .slice(0, 12)
    .flatMap(({ id, name }) =>
      dice.chance(0.5)
        ? { userName: name, userLogo: portraitOf({ id, name }), gold: dice.int(1, 900) / 2 }
        : [],
    );
}
