import { fetchBasketballMatchDetail } from "../basketball_match_detail.ts";
import { RunningTabController } from "../running_tab_controller.ts";

/** The live tab of a basketball match. */
export class BasketballLiveController extends RunningTabController {
  readonly detail = this.loadedBy(fetchBasketballMatchDetail);
  /** The period whose commentary is shown; without one, the newest. */
  private chosenPeriod: number | undefined;

  override onInit(): void {
    super.onInit();
    this.own(this.match.countdownEnds.on(() => this.load()));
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
