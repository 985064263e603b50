import { type Infer, int, record, rowsOf, text, unread } from "../core/json/schema.ts";
import { AppNetwork } from "../core/net/api_client.ts";

/** An expert whom the backend puts forward. */
export const HotExpertModel = record({
  expertId: text,
  expertName: text,
  expertLogo: text,
  expertType: unread(int),
  /** See `ExpertLive`. */
  live: int,
  tag: text,
  autoTag: unread(text),
  isFocus: unread(int),
});
export type HotExpertModel = Infer<typeof HotExpertModel>;

/** `type` is the way in which they are hot. */
export const fetchHotExperts = (sportsId: number, type: number) =>
  AppNetwork.post("/plan/app-expert-do/expertHot", {
    model: rowsOf(HotExpertModel),
    data: { sportsId, type },
    encrypted: false,
    showToast: false,
  });
