import { type Infer, int, optional, record, text } from "../../core/json/schema.ts";
import { Emitter } from "../../kit/emitter.ts";
import { followChange, type SelectedMention } from "./mention_ranges.ts";

/** A text that is on its way to the backend, or of which nobody knows whether it has arrived. */
const SentText = record({
  text,
  /** The newest message at that time. */
  after: int,
});
export type SentText = Infer<typeof SentText>;

/** What a draft holds when the app ends. */
export const StoredDraft = record({ text, sent: optional(SentText) });
export type StoredDraft = Infer<typeof StoredDraft>;

/** What the user is writing in a conversation. */
export class Draft {
  readonly changes = new Emitter();
  text = "";
  mentions: readonly SelectedMention[] = [];
  sent: SentText | null = null;

  constructor(
    stored: StoredDraft,
    private readonly store: (draft: StoredDraft) => void,
  ) {
    this.text = stored.text;
    this.sent = stored.sent;
  }

  get isBlank(): boolean {
    return this.text.trim() === "";
  }

  write(text: string, mentions: readonly SelectedMention[] = []): void {
    this.text = text;
    this.mentions = mentions;
    this.tell();
  }

  setSent(sent: SentText | null): void {
    this.sent = sent;
    this.tell();
  }

  /** The text that was sent has arrived. What was typed since stays. */
  accept({ text }: SentText): void {
    this.sent = null;
    const end = this.text.length - this.text.trimStart().length + text.length;
    const rest = this.text.slice(end).trim() === "" ? "" : this.text.slice(end);
    if (this.text.trimStart().startsWith(text))
      this.write(rest, followChange(this.mentions, { start: 0, end, text: "" }, rest));
    else this.tell();
  }

  private tell(): void {
    this.store({ text: this.text, sent: this.sent });
    this.changes.emit();
  }
}
