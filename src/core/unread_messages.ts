import { Emitter } from "../kit/emitter.ts";
import { handIn } from "../kit/hand_in.ts";

/** How many messages the user has not read. The message centre counts them; whoever shows the number reads it here. */
class Unread {
  readonly changes = new Emitter();
  /** Asks the backend again, and gives the count that is known then. */
  readonly refresh = handIn("the message centre", async () => this.count);
  private known = 0;

  get count(): number {
    return this.known;
  }

  set count(count: number) {
    if (count === this.known) return;
    this.known = count;
    this.changes.emit();
  }
}

export const UnreadMessages = new Unread();
