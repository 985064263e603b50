import { type Infer, int, record, text } from "../core/json/schema.ts";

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
