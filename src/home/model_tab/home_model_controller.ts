/*
 * Loads the menu and the sections of the models page and opens what is tapped there. The menu
 * known from last time is set before the first request. Sections and plan sheet are tied together:
 * fetchModels asks for the sheet when a section needs it, and holds its own reply until then. Taps
 * on models build an address and end in openModelPage, which asks for a login first; the match
 * page is opened without that.
 */
import type { ResourceConfigItem } from "../../core/config/resource_api.ts";
import { fetchResourceList, lastResourceList } from "../../core/config/resource_lists.ts";
import { EnvConfig } from "../../core/environment/env_config.ts";
import type { AddressName } from "../../core/environment/settings.ts";
import { MatchSportsType } from "../../core/match_sports_type.ts";
import type { ApiResponse } from "../../core/net/api_response.ts";
import { Session } from "../../core/session.ts";
import { Controller } from "../../kit/controller.ts";
import { Unasked } from "../../kit/unasked.ts";
import { openMatch } from "../../pages/match_pages.ts";
import { openWebPage, type WebPageArguments } from "../../pages/web_pages.ts";
import { Loaded } from "../../ui/page_states/loaded.ts";
import { LoadedForUser } from "../../ui/page_states/loaded_for_user.ts";
import { PullRefreshController } from "../../ui/refresh_list/pull_refresh_controller.ts";
import {
  AiModelMatchModel,
  type AiModelSectionModel,
  fetchHomeModels,
  fetchSheetAmongModels,
  ModelType,
} from "./model_api.ts";

const menuId = "app_home_ai_menu";

/** What the models have found. They are sold on pages of the web. */
export class HomeModelController extends Controller {
  readonly menu = this.own(
    new Loaded<readonly ResourceConfigItem[]>(
      () => fetchResourceList(menuId),
      () => this.notify(),
    ),
  );
  readonly models = this.own(
    new LoadedForUser(
      () => this.fetchModels(),
      () => this.notify(),
    ),
  );
  /**
   * Neither onInit nor the refresher loads this: fetchModels does, so it is asked for just when a
   * section of that type has come.
   */
  readonly planSheet = this.own(new LoadedForUser(fetchSheetAmongModels, () => this.notify()));
  readonly refresher = new PullRefreshController({
    onRefresh: () => Promise.all([this.menu.refresh(), this.models.refresh()]),
  });

  override onInit(): void {
    const lastMenu = lastResourceList(menuId);
    if (lastMenu) this.menu.setData(lastMenu);
    void this.load();
  }

  async load(): Promise<void> {
    await Promise.all([this.menu.load(), this.models.load()]);
  }

  openAdvantageSp(title = ""): Promise<void> {
    const url = `${EnvConfig.newWebBase}/model/pv/list?hideNavi=1&stateStyle=1&from=app&appLogin=true`;
    return this.openModelPage({ url, title: title || "优势SP" });
  }

  /** Who may not read it yet sees where to get it. */
  async openMatchAdvantage(match: AiModelMatchModel, name: string): Promise<void> {
    // Text in aiResult or an isOpen of 1 leads to the detail page. With matchId 7, an empty
    // aiResult and isOpen 0, the list opens instead, under the same title. A matchId of 0 opens
    // nothing.
    const { matchId, aiResult, isOpen } = match;
    if (matchId === 0) return;
    const title = name || "优势SP";
    if (aiResult === "" && isOpen !== 1) return this.openAdvantageSp(title);
    // The title may hold any characters, so it is encoded for the query, while the page arguments
    // get it as it is.
    const query = `matchId=${matchId}&from=app&setTitle=${encodeURIComponent(title)}`;
    await this.openModelPage({ url: `${EnvConfig.newWebBase}/model/pv/detail?${query}`, title });
  }

  openUpsetList(title: string): Promise<void> {
    return this.openListOf("BAOLENG_URL", title || "搏冷精选");
  }

  async openUpsetMatch(match: AiModelMatchModel): Promise<void> {
    if (match.matchId === 0) return;
    const title = "详情";
    const query = `from=app&hideNavi=1&setTitle=${encodeURIComponent(title)}`;
    // The whole match goes along as webParams, besides its id in the path.
    await this.openModelPage({
      url: `${EnvConfig.newWebBase}/model/cool/${match.matchId}?${query}`,
      title,
      webParams: AiModelMatchModel.toJson(match) as Record<string, unknown>,
    });
  }

  openPlanDistribution(title: string): Promise<void> {
    return this.openListOf("FANGANFENBU_URL", title || "方案分布");
  }

  async openMatchDetail({ matchId, sportsId }: AiModelMatchModel): Promise<void> {
    // Whatever isn't basketball is opened as football, an id of 0 included.
    const isBasketball = sportsId === MatchSportsType.basketball;
    const sport = isBasketball ? MatchSportsType.basketball : MatchSportsType.football;
    if (matchId === 0) return;
    await openMatch({ id: matchId, sportsId: sport });
  }

  openPlanSheetList(title = ""): Promise<void> {
    return this.openListOf("JIHUADAN_URL", title || "三场计划");
  }

  private async fetchModels(): Promise<ApiResponse<AiModelSectionModel[]>> {
    const loadSheet = Unasked.keep(() => this.planSheet.load());
    const reply = await fetchHomeModels();
    // A failed reply without data skips the sheet. The outcome of the sheet isn't looked at: the
    // sections are returned even if it was lost, and planSheet keeps what it had.
    if (reply.data?.some(({ type }) => type === ModelType.planSheet)) await loadSheet(); // so that nothing moves down
    return reply;
  }

  /**
   * Takes the address by name from EnvConfig, so it follows the environment in use at the moment
   * of the tap.
   */
  private openListOf(address: AddressName, title: string): Promise<void> {
    return this.openModelPage({ url: EnvConfig.lookup(address), title });
  }

  private async openModelPage(page: WebPageArguments): Promise<void> {
    // A user who doesn't log in stays where he is, and the promise still resolves.
    if (await Session.ensureLoggedIn()) await openWebPage(page);
  }
}
