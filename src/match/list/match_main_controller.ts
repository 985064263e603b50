import { MainTabEvents } from "../../core/navigation/main_tab_events.ts";
import { Container } from "../../kit/container.ts";
import { Controller } from "../../kit/controller.ts";
import { TabController } from "../../ui/tabs/tab_controller.ts";
import { MatchFollowService } from "./match_follow_service.ts";
import type { MatchListController } from "./match_list_controller.ts";
import { matchSports } from "./match_sports.ts";

/** The path of the main tab under which the matches stand. */
export const matchTab = "/match";

/** The match tab: its sports, and what its lists have in common. */
export class MatchMainController extends Controller<"match_main" | "match_tab"> {
  readonly tabs = new TabController(matchSports.length);
  /** The header makes room while the user scrolls towards the end of a list. */
  sportTabsVisible = true;
  /** The list that the user looks at. */
  list: MatchListController | null = null;

  override onInit(): void {
    Container.find(MatchFollowService); // so that the stars come with the lists
    this.own(MainTabEvents.selected.on((path) => path === matchTab && this.showSportTabs(true)));
  }

  get sport() {
    return matchSports[this.tabs.index]!;
  }

  showSportTabs(visible: boolean): void {
    if (visible === this.sportTabsVisible) return;
    this.sportTabsVisible = visible;
    this.notify("match_main");
  }
}
