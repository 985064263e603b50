/*
 * Holds the choice of sport and league for the data centre. A change of the sport tab starts the
 * league list over, and once that is loaded a fresh set of league tabs is built and listeners are
 * notified.
 */
import { MatchSportsType } from "../../core/match_sports_type.ts";
import { Controller } from "../../kit/controller.ts";
import type { DataCentreArguments } from "../../pages/data_pages.ts";
import { Loaded } from "../../ui/page_states/loaded.ts";
import { TabController } from "../../ui/tabs/tab_controller.ts";
import { type LeagueModel, loadLeagueChannels } from "./league_channels.ts";

const sports = [MatchSportsType.football, MatchSportsType.basketball];

/** The leagues of the selected sport. */
export class DataCentreController extends Controller {
  readonly sportTabs: TabController;
  /**
   * Replaced on each load, so a view has to read the field again after a notification and not hold
   * on to the old controller.
   */
  leagueTabs = new TabController(0);
  readonly leagues = this.own(
    new Loaded<LeagueModel[]>(
      () => loadLeagueChannels(this.sport),
      () => this.onLoaded(),
    ),
  );

  constructor(private readonly wanted: DataCentreArguments) {
    super();
    this.sportTabs = new TabController(sports.length, sports.indexOf(wanted.sportsId ?? sports[0]!));
  }

  get sport(): MatchSportsType {
    return sports[this.sportTabs.index]!;
  }

  override onInit(): void {
    this.own(this.sportTabs.changes.on(() => this.leagues.startOver()));
    void this.leagues.load();
  }

  private onLoaded(): void {
    const leagues = this.leagues.data ?? [];
    const isFootball = this.sport === MatchSportsType.football;
    // A wanted league that is not in the list gives -1, which Math.max turns into the first tab.
    const first = isFootball ? leagues.findIndex(({ leagueId }) => leagueId === this.wanted.leagueId) : 0;
    this.leagueTabs = new TabController(leagues.length, Math.max(0, first));
    this.notify();
  }
}
