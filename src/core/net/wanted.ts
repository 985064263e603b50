import type { Disposable } from "../../kit/disposable.ts";
import { Latest } from "../../kit/tasks.ts";
import { Unasked } from "../../kit/unasked.ts";
import type { ApiResponse } from "./api_response.ts";
import { NextTry } from "./next_try.ts";

/**
 * Asks for something until it has come, and hands on the newest answer. For what no page draws as a whole, such as the
 * editors' switches: a page shows a `Loaded`.
 */
export class Wanted<T> implements Disposable {
  private readonly loads = new Latest();
  private readonly nextTry = new NextTry();

  /** What can't be loaded stays as it was, after `miss` has heard of it. */
  constructor(
    private readonly fetch: () => Promise<ApiResponse<T>>,
    private readonly take: (data: T) => unknown,
    private readonly miss = () => {},
  ) {}

  /** Gives the answer once it is taken: the newest, when it was asked for again meanwhile; undefined when nobody wants it. */
  load(): Promise<ApiResponse<T> | undefined> {
    return this.loads.follow(this.loadOnce());
  }

  dispose(): void {
    this.loads.dispose();
    this.nextTry.dispose();
  }

  private async loadOnce(): Promise<ApiResponse<T> | undefined> {
    this.nextTry.begin(() => this.load());
    const [take, miss] = [Unasked.keep(this.take), Unasked.keep(this.miss)]; // which may lead to other loads
    const reply = await this.loads.run(this.fetch);
    if (reply) this.nextTry.end(reply);
    if (reply?.success) await take(reply.data);
    else if (reply) miss();
    return reply;
  }
}
