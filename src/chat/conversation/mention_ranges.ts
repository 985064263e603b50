import { type Infer, int, record, text } from "../../core/json/schema.ts";

/** A member who is mentioned in a text, and where. */
export const SelectedMention = record({
  memberId: text,
  name: text,
  /** The place of the "@". */
  start: int,
  /** Just behind the name. */
  end: int,
});
export type SelectedMention = Infer<typeof SelectedMention>;

/** What a field's input event has done: the old text from `start` to `end` became `text`. */
interface TextChange {
  start: number;
  end: number;
  text: string;
}

/** The caret stands where the selection began before the change, and where it ends now. */
export function changeBetween(
  before: { text: string; caret: number },
  now: { text: string; caret: number },
): TextChange {
  const start = Math.min(before.caret, now.caret);
  // What stands behind the caret has not changed.
  const end = Math.max(start, before.text.length - (now.text.length - now.caret));
  return { start, end, text: now.text.slice(start, now.caret) };
}

/** Those that still stand in the text after a change, at their new places. A mention that was written into is text. */
export function followChange(
  mentions: readonly SelectedMention[],
  { start, end, text }: TextChange,
  now: string,
): SelectedMention[] {
  const moved = text.length - (end - start);
  const isInsertion = start === end;
  return mentions
    .filter((mention) => {
      if (isInsertion) return start < mention.start || start > mention.end;
      return end <= mention.start || start >= mention.end;
    })
    .map((mention) =>
      mention.start >= end ? { ...mention, start: mention.start + moved, end: mention.end + moved } : mention,
    )
    .filter(({ start, end, name }) => now.slice(start, end) === `@${name}`);
}

/** Puts a mention into a text in place of what stands from `start` to `end`, such as the "@" that asked for it. */
export function insertMention(
  { text, mentions }: { text: string; mentions: readonly SelectedMention[] },
  member: Pick<SelectedMention, "memberId" | "name">,
  { start, end }: { start: number; end: number },
) {
  const token = `@${member.name} `;
  const kept = mentions
    .filter((mention) => mention.end <= start || mention.start >= end)
    .map((mention) => {
      const moved = mention.start >= end ? token.length - (end - start) : 0;
      return { ...mention, start: mention.start + moved, end: mention.end + moved };
    });
  return {
    text: text.slice(0, start) + token + text.slice(end),
    mentions: [...kept, { ...member, start, end: start + token.length - 1 }],
    caret: start + token.length,
  };
}
