import { tryParseDateTime } from "../date_time.ts";
import { tryDecodeJsonMap } from "../json/json_text.ts";
import { looseInt } from "../json/loose_values.ts";
import { anyAsText, isJsonMap } from "../json/schema.ts";

const defaultShowType = 3;

/** A jump that a text of the server carries, with the card that shows it. */
export interface JumpTarget {
  showType: number;
  title: string;
  subTitle: string;
  imgUrl: string;
  path: string;
  arguments: Record<string, unknown>;
  expireTime: Date | null;
}

export const JumpTarget = {
  /** Null when the text holds no link object. */
  parse(text: string): JumpTarget | null {
    const link = tryDecodeJsonMap(text);
    if (!link) return null;
    const href = readMap(link.href);
    return {
      showType: looseInt.fromJson(link.showType) ?? defaultShowType,
      title: readText(link.title),
      subTitle: readText(link.subTitle),
      imgUrl: readText(link.imgUrl),
      path: readText(href.path),
      arguments: readMap(href.arguments),
      expireTime: tryParseDateTime(readText(link.expireTime)),
    };
  },
};

const readText = (value: unknown): string => anyAsText.fromJson(value).trim();

/** An object, or its JSON text. */
function readMap(value: unknown): Record<string, unknown> {
  if (isJsonMap(value)) return value;
  return (typeof value === "string" && tryDecodeJsonMap(value)) || {};
}
