import { once } from "../../core/json/once.ts";
import { ApiResponse } from "../../core/net/api_response.ts";
import { Controller } from "../../kit/controller.ts";
import { openExpert, openSearch } from "../../pages/expert_pages.ts";
import { LoadedForUser } from "../../ui/page_states/loaded_for_user.ts";
import { LoadingState } from "../../ui/page_states/loading_state.ts";
import {
  type ExpertRankItemModel,
  fetchLeagueRank,
  fetchRankLeagues,
  type LeagueRankType,
  type RankLeagueOption,
} from "./rank_api.ts";
import { leagueRanking, type RankKind, type RankOption } from "./rank_kinds.ts";

/** One may have several rows, as for each of his streaks. */
const countExperts = (rows: readonly ExpertRankItemModel[]): number =>
  rows.filter(once(({ expertId }) => expertId)).length;

/** One ranking of experts, in the way and for the league that the user has chosen. */
export class ExpertRankController extends Controller {
  selectedOption: RankOption;
  onSaleOnly = true;
  /** Those that the user can choose from; only the ranking by leagues has any. */
  leagues: readonly RankLeagueOption[] = [];
  selectedLeague: RankLeagueOption | null = null;

  readonly loaded = this.own(
    new LoadedForUser(
      () => this.fetchRows(),
      () => this.notify(),
    ),
  );

  constructor(
    readonly kind: RankKind,
    readonly sportsId: number,
  ) {
    super();
    this.selectedOption = kind.options[0]!;
  }

  get podium(): readonly ExpertRankItemModel[] {
    return this.shownRows.slice(0, 3);
  }

  get rest(): readonly ExpertRankItemModel[] {
    return this.shownRows.slice(3);
  }

  /** Of the list below the podium. */
  get state(): LoadingState {
    const { state } = this.loaded;
    return state === LoadingState.success && this.rest.length === 0 ? LoadingState.empty : state;
  }

  /** How many experts are left out because they have nothing on sale. */
  get hiddenCount(): number {
    return countExperts(this.loaded.data ?? []) - countExperts(this.shownRows);
  }

  private get shownRows(): readonly ExpertRankItemModel[] {
    const rows = this.loaded.data ?? [];
    return this.onSaleOnly ? rows.filter(({ isSale }) => isSale === 1) : rows;
  }

  override onInit(): void {
    void this.loaded.load();
  }

  selectOption(option: RankOption): void {
    if (option === this.selectedOption) return;
    this.selectedOption = option;
    this.loaded.startOver();
  }

  selectLeague(league: RankLeagueOption): void {
    this.selectedLeague = league;
    this.loaded.startOver();
  }

  toggleOnSale(): void {
    this.onSaleOnly = !this.onSaleOnly;
    this.notify();
  }

  retry(): void {
    this.loaded.startOver();
  }

  async openExpert({ expertId }: ExpertRankItemModel): Promise<void> {
    if (expertId === "") return;
    await openExpert({ expertId, sportsId: this.sportsId });
    await this.loaded.load();
  }

  async openSearch(): Promise<void> {
    await openSearch();
    await this.loaded.load();
  }

  protected async fetchRows(): Promise<ApiResponse<ExpertRankItemModel[]>> {
    const { kind, sportsId, selectedOption } = this;
    if (kind.fetch) return kind.fetch(selectedOption.value, sportsId);
    if (this.leagues.length === 0) {
      const reply = await fetchRankLeagues(sportsId);
      if (!reply.success) return { ...reply, data: null };
      this.offerLeagues(reply.data);
    }
    const { selectedLeague } = this;
    return selectedLeague ? this.fetchLeague(selectedLeague.id) : ApiResponse.of([]);
  }

  protected fetchLeague(leagueId: number): Promise<ApiResponse<ExpertRankItemModel[]>> {
    return fetchLeagueRank(this.sportsId, this.selectedOption.value as LeagueRankType, leagueId);
  }

  private offerLeagues(leagues: readonly RankLeagueOption[]): void {
    if (this.leagues.length > 0) return; // the user may have chosen one by now
    this.leagues = leagues;
    this.selectedLeague = leagues.find(({ selected }) => selected) ?? leagues[0] ?? null;
    this.notify();
  }
}

/** The ranking of one league, which a match has led to. */
export class LeagueExpertRankController extends ExpertRankController {
  constructor(
    sportsId: number,
    private readonly leagueId: number,
  ) {
    super(leagueRanking, sportsId);
  }

  protected override fetchRows() {
    return this.fetchLeague(this.leagueId);
  }
}
