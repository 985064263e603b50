import { type Infer, int, listOf, record, text } from "../core/json/schema.ts";
import { AppNetwork } from "../core/net/api_client.ts";

/** An expert whom the backend puts forward. */
export const HotExpertModel = record({
  expertId: text,
  expertName: text,
  expertLogo: text,
  expertType: int,
  /** See `ExpertLive`. */
  live: int,
  tag: text,
  autoTag: text,
  isFocus: int,
});
export type HotExpertModel = Infer<typeof HotExpertModel>;

/** `type` is the way in which they are hot. */
export const fetchHotExperts = (sportsId: number, type: number) =>
  AppNetwork.post("/plan/app-expert-do/expertHot", {
    model: listOf(HotExpertModel),
    data: { sportsId, type },
    encrypted: false,
    showToast: false,
  });
