import { type Infer, int, record, text } from "../../core/json/schema.ts";
import { Emitter } from "../../kit/emitter.ts";
import { followChange, type SelectedMention } from "./mention_ranges.ts";

/** A text that is on its way to the backend, or of which nobody knows whether it has arrived. */
export const SentText = record({
  text,
  /** The newest message at that time. */
  after: int,
});
export type SentText = Infer<typeof SentText>;

/** What the user is writing in a conversation. */
export class Draft {
  readonly changes = new Emitter();
  text: string;
  mentions: readonly SelectedMention[];
  sent: SentText | null;

  constructor(
    { text, mentions, sent }: Pick<Draft, "text" | "mentions" | "sent">,
    private readonly store: () => void,
  ) {
    this.text = text;
    this.mentions = mentions;
    this.sent = sent;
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
    const start = this.text.length - this.text.trimStart().length; // blanks around a text aren't sent
    const end = start + text.length;
    const rest = this.text.slice(end).trim() === "" ? "" : this.text.slice(end);
    if (this.text.startsWith(text, start))
      this.write(rest, followChange(this.mentions, { start: 0, end, text: "" }, rest));
    else this.tell();
  }

  private tell(): void {
    this.store();
    this.changes.emit();
  }
}
