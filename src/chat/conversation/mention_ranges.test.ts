/*
 * Checks that mentions keep their places when a field's text changes or a new mention is put in.
 * The cases are written as marked strings, which `read` turns into text, caret and ranges.
 */
import { expect, test } from "vitest";
import { changeBetween, followChange, insertMention, type SelectedMention } from "./mention_ranges.ts";

/** A text in which "|" is the caret and "[…]" a mention: "hi [@阿坤] |". */
function read(marked: string) {
  const mentions: SelectedMention[] = [];
  let text = "";
  let caret = 0;
  for (const char of marked) {
    // Marks never enter `text`, so its length is the offset in the plain text; the end is filled
    // in at the closing bracket.
    if (char === "[") mentions.push({ memberId: "1", name: "", start: text.length, end: 0 });
    else if (char === "]") {
      const mention = mentions.at(-1)!;
      mention.end = text.length;
      mention.name = text.slice(mention.start + 1);
    } else if (char === "|") caret = text.length;
    else text += char;
  }
  return { text, caret, mentions };
}

const places = (mentions: readonly SelectedMention[]) => mentions.map(({ start, end }) => [start, end]);

// Brackets missing on the right mean the mention is lost. The emoji goes in at 0, exactly where
// the mention starts, so it counts as touching it; "hi" grows at 1, before a mention at 2, which
// survives.
test.each([
  ["typing before it", "h| [@阿坤] ", "hi| [@阿坤] "],
  ["typing behind it", "[@阿坤] |", "[@阿坤] 在吗|"],
  ["pasting the same text again", "ab|ab [@阿坤] ", "abab|ab [@阿坤] "],
  ["an emoji", "|[@阿坤] x", "😀|@阿坤 x"],
  ["writing into the name", "[@阿|坤] ", "@阿x|坤 "],
  ["taking off its last letter", "[@阿坤|] ", "@阿| "],
  ["taking off the blank behind it", "[@阿坤] |x", "[@阿坤]|x"],
  ["deleting forward", "a|bc [@阿坤]", "a|c [@阿坤]"],
  ["replacing a selection that holds one", "|a [@阿坤] b [@小葵]", "x| b [@小葵]"],
  ["composing", "ni| [@阿坤]", "你| [@阿坤]"],
  ["deleting everything", "|a [@阿坤]", "|"],
])("a mention follows the field: %s", (_name, before, after) => {
  const old = read(before);
  const now = read(after);
  const change = changeBetween(old, now);
  expect(places(followChange(old.mentions, change, now.text))).toEqual(places(now.mentions));
});

test("a mention takes the place of its @ and moves those behind it", () => {
  const draft = read("@ [@阿坤] 你好");
  // Four characters replace one, so the mention at 2 to 5 moves by three; the new one ends before
  // its own blank.
  const next = insertMention(draft, { memberId: "2", name: "小葵" }, { start: 0, end: 1 });
  expect(next).toMatchObject({ text: "@小葵  @阿坤 你好", caret: 4 });
  expect(places(next.mentions)).toEqual([
    [5, 8],
    [0, 3],
  ]);
});
