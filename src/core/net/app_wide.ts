import type { Disposable } from "../../kit/disposable.ts";
import { Latest } from "../../kit/tasks.ts";
import type { ApiResponse } from "./api_response.ts";
import { NextTry } from "./next_try.ts";

/** Something that the whole app goes by, such as the editors' switches. What can't be loaded stays as it was. */
export class AppWide<T> implements Disposable {
  private readonly loads = new Latest();
  private readonly nextTry = new NextTry();

  constructor(
    private readonly fetch: () => Promise<ApiResponse<T>>,
    private readonly take: (data: T) => unknown,
  ) {}

  /** Gives the answer once it is taken; undefined when it was asked for again meanwhile. */
  async load(): Promise<ApiResponse<T> | undefined> {
    this.nextTry.begin(() => this.load());
    const reply = await this.loads.run(this.fetch);
    if (reply?.success) {
      this.nextTry.clear();
      await this.take(reply.data);
    } else if (reply) this.nextTry.followFailure(reply);
    return reply;
  }

  dispose(): void {
    this.loads.dispose();
    this.nextTry.dispose();
  }
}
