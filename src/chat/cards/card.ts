import type { ApiResponse } from "../../core/net/api_response.ts";
import { Emitter } from "../../kit/emitter.ts";
import { pause } from "../../kit/pause.ts";
import { Viewers } from "../../kit/sight.tsx";
import { Unasked } from "../../kit/unasked.ts";
import { steadyNow } from "../../platform/steady_clock.ts";
import { Loaded } from "../../ui/page_states/loaded.ts";

/** Prices and offers change, so a card that comes into sight again after this long is loaded anew. */
const freshMs = 30_000;
const patienceMs = 3_000;

/** What a message is about, such as a plan. It stays with its message, wherever the list is scrolled to. */
export abstract class Card<T> {
  readonly changes = new Emitter();
  /** Not those of the chat for which it was made: it is still there for the next. */
  readonly viewers = new Viewers();
  readonly loaded: Loaded<T>;
  private loadedAt = 0;

  /** `stored` is what it showed the last time. */
  protected constructor(fetch: () => Promise<ApiResponse<T>>, stored: T | null) {
    this.loaded = Viewers.makeFor(
      this.viewers,
      () =>
        new Loaded(
          () => (this.loaded.data ? fetch() : fetchPatiently(fetch)),
          () => this.changes.emit(),
        ),
    );
    if (stored) this.loaded.setData(stored);
  }

  /** The user has come to the card. */
  see(): void {
    if (steadyNow() - this.loadedAt < freshMs) return;
    this.loadedAt = steadyNow();
    void Unasked.run(() => this.loaded.load());
  }
}

/** Asks once more when no answer has come after a while. The first one that brings something counts. */
async function fetchPatiently<T>(fetch: () => Promise<ApiResponse<T>>): Promise<ApiResponse<T>> {
  const askAgain = Unasked.keep(fetch);
  const first = fetch();
  const early = await Promise.race([first, pause(patienceMs)]);
  if (early) return early;
  const brought = [first, askAgain()].map(async (asked) => {
    const reply = await asked;
    return reply.success ? reply : Promise.reject(reply);
  });
  return Promise.any(brought).catch(() => first);
}
