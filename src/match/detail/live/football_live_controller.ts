import { countdownOver } from "../kickoff_countdown.ts";
import { RunningTabController } from "../running_tab_controller.ts";
import { fetchMatchEvents, fetchMatchTechnic, fetchMatchTextLive } from "./football_live_models.ts";

/** The live tab of a football match. */
export class FootballLiveController extends RunningTabController {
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

  override onInit(): void {
    super.onInit();
    this.own(this.match.countdownEnds.on(() => this.load()));
  }

  /** The statistics and, once the match has begun, what the chosen sub-tab shows. */
  override load(): Promise<boolean[]> {
    const { content } = this.subTabs[this.subTabIndex]!;
    const hasBegun = this.match.countdownText === countdownOver;
    const parts = new Set([this.technic, ...(hasBegun ? [content] : [])]);
    return Promise.all(Array.from(parts, (part) => part.refresh()));
  }

  setEventFilter(index: number): void {
    this.subTabIndex = index;
    this.notify();
    void this.load();
  }
}
