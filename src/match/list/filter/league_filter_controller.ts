import { MatchSportsType } from "../../../core/match_sports_type.ts";
import { showFailure } from "../../../core/net/error_text.ts";
import { Wanted } from "../../../core/net/wanted.ts";
import { Controller } from "../../../kit/controller.ts";
import { showLoadingWhile } from "../../../ui/overlay/loading_overlay.tsx";
import { LoadingState } from "../../../ui/page_states/loading_state.ts";
import { TabController } from "../../../ui/tabs/tab_controller.ts";
import { fetchMatchLeagues } from "../match_api.ts";
import type { ListedMatch, ListLeagueModel } from "../match_models.ts";
import type { MatchSport } from "../match_sports.ts";
import { filterMatches, type MatchFilter } from "./filter_modes.ts";
import { buildIndexGroups, type LeagueIndexGroup } from "./league_index.ts";
import { type FilterLeague, type LeagueKind, leagueKinds, leaguesOf } from "./league_kinds.ts";
import type { LeagueFilterArguments } from "./open_league_filter.ts";

/** Lets the user pick leagues of a list. The list changes only when the page has given its answer. */
export class LeagueFilterController extends Controller {
  loadState = LoadingState.loading;
  leagues: readonly FilterLeague[] = [];
  /** The leagues of the first tab. */
  groups: readonly LeagueIndexGroup[] = [];
  /** The first level was picked, and nothing else since. */
  isLevelOne = false;
  readonly kinds: readonly LeagueKind[];
  readonly tabs: TabController;

  private selected: ReadonlySet<number> = new Set();
  private level1: ReadonlySet<number> = new Set();
  private readonly matches: readonly ListedMatch[];
  /** The user looks for leagues among the groups: what comes late leaves each where it stands. */
  private areGroupsKept = false;
  /** Which leagues are hot, and which of the first level. */
  private readonly groupings = this.own(
    new Wanted(
      () => fetchMatchLeagues(this.sport.id),
      ({ hotList, level1List }) => {
        this.level1 = new Set(level1List.map(({ leagueId }) => leagueId));
        this.arrange(hotList);
        this.notify();
      },
    ),
  );
  private readonly choices = this.latest();

  constructor(
    private readonly sport: MatchSport,
    private readonly list: Omit<LeagueFilterArguments, "sportsId">,
  ) {
    super();
    this.matches = list.all ?? [];
    this.kinds = leagueKinds[sport.id];
    const index = this.kinds.findIndex(({ mode }) => mode === list.type);
    this.tabs = new TabController(this.kinds.length, Math.max(0, index));
  }

  override onInit(): void {
    this.own(this.tabs.changes.on(() => this.notify()));
    void this.start();
  }

  /**
   * What the page answers: the picked leagues of the tab that is shown. Whoever picks all of them, or the first level, also
   * means those whose matches come later.
   */
  get answer(): MatchFilter {
    const { mode, isWhole } = this.kinds[this.tabs.index]!;
    const offered = this.leaguesOn(this.tabs.index);
    const areAll = (wanted: (league: FilterLeague) => boolean) =>
      isWhole && offered.every((league) => this.isSelected(league) === wanted(league));
    if (this.isLevelOne && areAll(({ id }) => this.level1.has(id))) return { mode, leagues: this.level1 };
    if (areAll(() => true)) return { mode };
    return { mode, leagues: idsOf(offered.filter((league) => this.isSelected(league))) };
  }

  /** How many matches the answer would leave out. */
  get hiddenCount(): number {
    return this.matches.length - filterMatches(this.sport, this.matches, this.answer).length;
  }

  leaguesOn(tab: number): readonly FilterLeague[] {
    return this.leagues.filter(this.kinds[tab]!.includes);
  }

  isSelected({ id }: FilterLeague): boolean {
    return this.selected.has(id);
  }

  /** For whoever touches the groups. */
  keepGroups(): void {
    this.areGroupsKept = true;
  }

  toggleLeague(league: FilterLeague): void {
    this.flip([league]);
  }

  selectAll(): void {
    this.select(idsOf(this.leaguesOn(this.tabs.index)));
  }

  invertSelection(): void {
    this.flip(this.leaguesOn(this.tabs.index));
  }

  /** When it isn't known which leagues these are, it asks again; what the user picks meanwhile counts instead. */
  async selectLevelOne(): Promise<void> {
    if (this.level1.size === 0) {
      const reply = await showLoadingWhile(this.choices.run(() => this.groupings.load()));
      if (!reply) return;
      if (!reply.success) return showFailure(reply);
    }
    this.select(idsOf(this.leaguesOn(this.tabs.index).filter(({ id }) => this.level1.has(id))), true);
  }

  private async start(): Promise<void> {
    await this.groupings.load();
    if (this.leagues.length === 0) this.arrange([]); // the page goes on without an answer
    const { selected } = this.list;
    // An empty basketball list offers every league, an empty football list none.
    const startsFull = !selected || (selected.size === 0 && this.sport.id === MatchSportsType.basketball);
    this.selected = startsFull ? idsOf(this.leagues) : selected;
    this.loadState = this.leagues.length > 0 ? LoadingState.success : LoadingState.empty;
    this.notify();
  }

  private arrange(hot: readonly ListLeagueModel[]): void {
    this.leagues = leaguesOf(this.matches, new Set(hot.map(({ leagueId }) => leagueId)));
    if (!this.areGroupsKept) this.groups = buildIndexGroups(this.leagues);
  }

  /** Picks those that aren't picked, and drops the others. */
  private flip(leagues: readonly FilterLeague[]): void {
    const selected = new Set(this.selected);
    for (const { id } of leagues) if (!selected.delete(id)) selected.add(id);
    this.select(selected);
  }

  private select(selected: ReadonlySet<number>, isLevelOne = false): void {
    this.choices.cancel();
    this.keepGroups();
    this.selected = selected;
    this.isLevelOne = isLevelOne;
    this.notify();
  }
}

const idsOf = (leagues: readonly FilterLeague[]): Set<number> => new Set(leagues.map(({ id }) => id));
