import {
  anyAsInt,
  anyAsText,
  type Infer,
  int,
  optional,
  orMember,
  record,
  rowsOrNone,
  text,
  unread,
} from "../core/json/schema.ts";

const members = {
  id: int,
  /** 3 for a video; see `isArticle`. */
  type: int,
  classId: int,
  title: text,
  /** Addresses, with a comma between them; the first is the cover. */
  imgs: text,
  /** Width by height of the cover, as a decimal. */
  imgRatio: text,
  /** The address of a video. */
  video: text,
  publicerName: orMember("publisherName", text),
  publicTime: orMember("publishTime", text),
  /** Of an article, in HTML. */
  content: text,
  disclaimer: text,
  /** Of the publisher. */
  logo: text,
  /** How often it was read; some lists write the unit behind it. */
  pv: anyAsText,
  publisherId: unread(text),
  /** Empty when no expert has published it. */
  expertId: text,
  /** 0 while the user doesn't follow the publisher; some lists don't say. */
  focus: optional(int),
  /** Where the publisher is live. */
  roomId: optional(int),
  /** How many plans and packs the publisher sells. */
  expertShopCnt: anyAsInt,
};

/** An article or a video. */
export const NewsItemModel = record(members);
export type NewsItemModel = Infer<typeof NewsItemModel>;

/** The same on its own page, with what the editors have put beside it. */
export const NewsDetailModel = record({ ...members, list: rowsOrNone(NewsItemModel, ({ id }) => id) });

/** The backend has two kinds of them, which read alike; of other kinds this app knows nothing. */
export const isArticle = ({ type }: NewsItemModel): boolean => type === 1 || type === 2;

export const coverOf = ({ imgs }: NewsItemModel): string => imgs.split(",")[0]!.trim();

/** The number of readers without its unit; empty when nobody knows. */
export const readersOf = ({ pv }: NewsItemModel): string => pv.replaceAll(/阅读|浏览/g, "").trim();
