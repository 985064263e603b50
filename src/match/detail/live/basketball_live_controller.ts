import { Controller } from "../../../kit/controller.ts";
import { KeptCurrent } from "../../../ui/kept_current.ts";
import { Loaded } from "../../../ui/page_states/loaded.ts";
import { PullRefreshController } from "../../../ui/refresh_list/pull_refresh_controller.ts";
import { fetchBasketballMatchDetail } from "../basketball_match_detail.ts";
import type { MatchDetailController } from "../match_detail_controller.ts";

/** The live tab of a basketball match. */
export class BasketballLiveController extends Controller {
  readonly detail = this.own(
    new Loaded(
      () => fetchBasketballMatchDetail(this.match.matchId),
      () => this.notify(),
    ),
  );
  readonly current = this.own(new KeptCurrent(() => this.detail.load()));
  readonly refresher = new PullRefreshController({
    onRefresh: () => Promise.all([this.match.load({ refreshOnly: true }), this.detail.load()]),
  });
  /** The period whose commentary is shown; without one, the newest. */
  private chosenPeriod: number | undefined;

  constructor(readonly match: MatchDetailController) {
    super();
  }

  override onInit(): void {
    this.own(this.match.countdownEnds.on(() => this.detail.load()));
    void this.detail.load();
  }

  get period(): number {
    const newest = Math.max(0, (this.detail.data?.appMatchTlives.length ?? 0) - 1);
    return Math.min(this.chosenPeriod ?? newest, newest);
  }

  /** Whoever reads the newest period goes on to the next with the match. */
  choosePeriod(index: number): void {
    this.chosenPeriod = index + 1 === this.detail.data?.appMatchTlives.length ? undefined : index;
    this.notify();
  }
}
