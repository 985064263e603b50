import { decimal, type Infer, int, record, text } from "../../core/json/schema.ts";

/** Something that viewers can give to the host of a live room. */
export const LiveGiftModel = record({
  id: int,
  name: text,
  /** In diamonds. */
  price: decimal,
  logo: text,
  /** Addresses of its effect, a Lottie animation, and of the sound that goes with it. */
  url: text,
  sound: text,
});
export type LiveGiftModel = Infer<typeof LiveGiftModel>;

/** Who has given how much in a room. */
export const LiveGiftRankEntry = record({ rank: int, userLogo: text, userName: text, gold: decimal });
export type LiveGiftRankEntry = Infer<typeof LiveGiftRankEntry>;

/** Gifts that somebody has given. */
export interface LiveGiftMessage {
  gift: LiveGiftModel;
  userName: string;
  userLogo: string;
  count: number;
  /** They are this user's. */
  isOwn: boolean;
}
