import { tryDecodeJsonMap } from "../../core/json/json_text.ts";
import { isJsonMap, parseIntOrZero, textOrNumber } from "../../core/json/schema.ts";

export const MentionType = { nobody: 0, members: 1, everybody: 2 } as const;
export type MentionType = (typeof MentionType)[keyof typeof MentionType];

/** What a message says, and whom it mentions. */
export interface MentionContent {
  text: string;
  mentionType: number;
  ids: string[];
}

interface MentionMembers {
  mentionType?: number;
  /** Ids with commas between them, or a list as JSON. */
  memberIds?: string;
}

/** A message that mentions somebody holds its text in a JSON object, others are the text. Any member can write either. */
export function parseMentionContent(
  content: string,
  { mentionType = 0, memberIds = "" }: MentionMembers = {},
): MentionContent {
  const given = idsIn(memberIds);
  const json = tryDecodeJsonMap(content);
  const ids = given.length > 0 || !json ? given : mentionIdsFrom(json.mentions, json.memberIds);
  const type = parseIntOrZero(json?.mentionType ?? mentionType);
  return {
    text: textOrNumber.fromJson(json?.text ?? json?.content ?? content),
    mentionType: type === 0 && ids.length > 0 ? MentionType.members : type,
    ids,
  };
}

/** The content of a message that mentions members. */
export const mentionContentText = (text: string): string =>
  JSON.stringify({ version: 1, text, mentionType: MentionType.members });

function mentionIdsFrom(mentions: unknown, memberIds: unknown): string[] {
  if (typeof memberIds === "string" && memberIds.trim() !== "") return idsIn(memberIds);
  if (!Array.isArray(mentions)) return [];
  return mentions
    .map((member) => textOrNumber.fromJson(isJsonMap(member) ? (member.userId ?? member.id) : member).trim())
    .filter((id) => id !== "");
}

function idsIn(memberIds: string): string[] {
  if (/^\s*\[/.test(memberIds))
    return mentionIdsFrom(tryDecodeJsonMap(`{"list":${memberIds}}`)?.list, undefined);
  return memberIds
    .split(",")
    .map((id) => id.trim())
    .filter((id) => id !== "");
}
