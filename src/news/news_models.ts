import { anyAsText, type Infer, int, orMember, record, text } from "../core/json/schema.ts";

/** An article or a video. */
export const NewsItemModel = record({
  id: int,
  /** 3 for a video, anything else for an article. */
  type: int,
  classId: int,
  title: text,
  /** Addresses, with a comma between them; the first is the cover. */
  imgs: text,
  /** Width by height of the cover, as a decimal. */
  imgRatio: text,
  publicerName: orMember("publisherName", text),
  publicTime: orMember("publishTime", text),
  /** Of the publisher. */
  logo: text,
  /** How often it was read; some lists write the unit behind it. */
  pv: anyAsText,
});
export type NewsItemModel = Infer<typeof NewsItemModel>;

export const coverOf = ({ imgs }: NewsItemModel): string => imgs.split(",")[0]!.trim();

/** The number of readers without its unit; empty when nobody knows. */
export const readersOf = ({ pv }: NewsItemModel): string => pv.replaceAll(/阅读|浏览/g, "").trim();
