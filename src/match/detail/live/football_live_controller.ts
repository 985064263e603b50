import type { ApiResponse } from "../../../core/net/api_response.ts";
import { Controller } from "../../../kit/controller.ts";
import { KeptCurrent } from "../../../ui/kept_current.ts";
import { Loaded } from "../../../ui/page_states/loaded.ts";
import { PullRefreshController } from "../../../ui/refresh_list/pull_refresh_controller.ts";
import { countdownOver } from "../kickoff_countdown.ts";
import type { MatchDetailController } from "../match_detail_controller.ts";
import { fetchMatchEvents, fetchMatchTechnic, fetchMatchTextLive } from "./football_live_models.ts";

/** The live tab of a football match. */
export class FootballLiveController extends Controller {
  readonly textLive = this.loadedBy(fetchMatchTextLive);
  readonly events = this.loadedBy(fetchMatchEvents);
  /** Also for the summary above the sub-tabs. */
  readonly technic = this.loadedBy(fetchMatchTechnic);
  readonly subTabs = [
    { title: "文字直播", content: this.textLive },
    { title: "重要事件", content: this.events },
    { title: "技术统计", content: this.technic },
  ];
  subTabIndex = 1;
  readonly current = this.own(new KeptCurrent(() => this.load()));
  readonly refresher = new PullRefreshController({
    onRefresh: () => Promise.all([this.match.load({ refreshOnly: true }), this.load()]),
  });

  constructor(readonly match: MatchDetailController) {
    super();
  }

  override onInit(): void {
    this.own(this.match.countdownEnds.on(() => this.load()));
    void this.load();
  }

  /** The statistics and, once the match has begun, what the chosen sub-tab shows. */
  async load(): Promise<void> {
    const { content } = this.subTabs[this.subTabIndex]!;
    const hasBegun = this.match.countdownText === countdownOver;
    await Promise.all(
      [...new Set([this.technic, ...(hasBegun ? [content] : [])])].map((part) => part.load()),
    );
  }

  setEventFilter(index: number): void {
    this.subTabIndex = index;
    this.notify();
    void this.load();
  }

  private loadedBy<T>(fetch: (matchId: number) => Promise<ApiResponse<T>>): Loaded<T> {
    return this.own(
      new Loaded(
        () => fetch(this.match.matchId),
        () => this.notify(),
      ),
    );
  }
}
