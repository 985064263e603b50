import type { ApiResponse } from "../../core/net/api_response.ts";
import { Controller } from "../../kit/controller.ts";
import { KeptCurrent } from "../../ui/kept_current.ts";
import { Loaded } from "../../ui/page_states/loaded.ts";
import { PullRefreshController } from "../../ui/refresh_list/pull_refresh_controller.ts";
import type { MatchDetailController } from "./match_detail_controller.ts";

/** A tab that changes with its match: it loads anew while the user sees it, and the head goes along. */
export abstract class RunningTabController extends Controller {
  /** What it shows. */
  readonly parts: Loaded<unknown>[] = [];
  readonly current = this.own(new KeptCurrent(() => this.loadWithHead()));
  readonly refresher = new PullRefreshController({
    onRefresh: () => Promise.all([this.match.load({ refreshOnly: true }), this.load()]),
  });

  constructor(readonly match: MatchDetailController) {
    super();
  }

  override onInit(): void {
    void this.loadWithHead();
  }

  load(): Promise<boolean[]> {
    return Promise.all(this.parts.map((part) => part.refresh()));
  }

  /** Both tell the score, which is to be the same. */
  private loadWithHead(): Promise<unknown> {
    this.match.current.catchUp();
    return this.load();
  }

  /** After nothing came. */
  startOver(): void {
    for (const part of this.parts) part.startOver();
  }

  /** A part that an endpoint tells about the match. */
  protected loadedBy<T>(fetch: (matchId: number) => Promise<ApiResponse<T>>): Loaded<T> {
    const part = this.own(
      new Loaded(
        () => fetch(this.match.matchId),
        () => this.notify(),
      ),
    );
    this.parts.push(part);
    return part;
  }
}
