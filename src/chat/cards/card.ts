import { Emitter } from "../../kit/emitter.ts";
import type { Loaded } from "../../ui/page_states/loaded.ts";

/** Prices and offers change, so a card that comes into sight again after this long is loaded anew. */
const freshMs = 30_000;

/** What a message is about, such as a plan. It stays with its message, wherever the list is scrolled to. */
export abstract class Card<T> {
  readonly changes = new Emitter();
  abstract readonly loaded: Loaded<T>;
  private loadedAt = 0;

  /** The user has come to the card. */
  see(): void {
    if (Date.now() - this.loadedAt < freshMs) return;
    this.loadedAt = Date.now();
    void this.loaded.load();
  }
}
