import { AppConfigStore } from "../../core/config/config_store.ts";
import { ShowRuleKey, ShowRuleService } from "../../core/config/show_rules.ts";
import { tryDecodeJsonMap } from "../../core/json/json_text.ts";
import { MainTabEvents } from "../../core/navigation/main_tab_events.ts";
import type { PageType } from "../../core/navigation/page_type.ts";
import { Container } from "../../kit/container.ts";
import { Controller } from "../../kit/controller.ts";
import { disposable, MutableDisposable } from "../../kit/disposable.ts";
import { Analytics } from "../../platform/analytics.ts";
import { precacheImages } from "../../ui/images/precache_images.ts";
import { precachePageStateImages } from "../../ui/page_states/state_views.tsx";
import { expectTab } from "../expected_tab.ts";
import { type MainTab, mainTabs } from "./main_tabs.tsx";
import { dressTabBar, type TabBarLook } from "./tab_bar_config.ts";

const discoverPath = "/discover";

const repeatedTapMs = 500;
const rulesPatienceMs = 2_000;
/** The first page's own pictures and data go first. */
const precacheDelayMs = 2_000;

/** The path of the tab that the server wants the app to open with. */
function chosenStartTab(): unknown {
  const rules = Container.find(ShowRuleService);
  const content = rules.flag(ShowRuleKey.openingTab) ? rules.contentOf(ShowRuleKey.openingTab) : "";
  return tryDecodeJsonMap(content)?.mainTag;
}

export class MainTabController extends Controller {
  readonly look: TabBarLook;
  /** The tab that is shown. */
  path = "/home";
  /** A tab's page is built when it is first shown, and stays. */
  readonly visited = new Set<string>();
  isVideoSectionActive = false;
  isLoginTipAllowed = true;

  /** That of the tab with which the app has opened. */
  private startPath = this.path;
  private isChosen = false;
  private lastTap = { path: "", count: 0 };
  private readonly forgetting = this.own(new MutableDisposable());

  constructor(isDiscoverOn: boolean) {
    super();
    this.look = dressTabBar(mainTabs.filter(({ path }) => isDiscoverOn || path !== discoverPath));
  }

  get tabs(): readonly MainTab[] {
    return this.look.tabs;
  }

  get hasLineAboveBar(): boolean {
    return !this.shownTab?.hasNoLineBelow && !this.isVideoSectionActive;
  }

  get chosenPath(): string | undefined {
    return this.path === this.startPath ? undefined : this.path;
  }

  get pageType(): PageType | undefined {
    return this.shownTab?.pageType;
  }

  private get shownTab(): MainTab | undefined {
    return this.tabs.find(({ path }) => path === this.path);
  }

  override onInit(): void {
    this.own(MainTabEvents.videosShown.on((areShown) => this.setVideoSectionActive(areShown)));
    const rules = Container.find(ShowRuleService);
    this.own(disposable(rules.subscribe("", () => this.openStartTab())));
    // On a first start they are on their way: a page that makes room for another at once is of no use.
    if (rules.isLoading) this.after(rulesPatienceMs, () => this.openStartTab());
    else this.openStartTab();
  }

  override onReady(): void {
    this.after(precacheDelayMs, async () => {
      void precachePageStateImages(); // before the pages, in whose place they stand
      for (const { page } of this.tabs) void page.prepare?.(); // so that each opens at the first tap
      await precacheImages(this.tabs.map(({ selectedIcon }) => selectedIcon));
    });
  }

  /** The server may choose the tab that the app opens with, until the user touches anything. */
  private openStartTab(): void {
    const startTab = this.tabs.find(({ path }) => path === chosenStartTab());
    expectTab((startTab ?? this.tabs[0]!).path);
    if (this.isChosen) return;
    if (startTab) this.path = startTab.path;
    this.startPath = this.path;
    this.visited.add(this.path);
    this.notify();
  }

  /** The user has begun to use what is shown: no other tab may take its place by itself. */
  keepTab(): void {
    this.openStartTab();
    this.isChosen = true;
  }

  /** A tap on the tab bar. */
  tapTab(path: string): void {
    this.selectTabByPath(path);
    if (path !== this.lastTap.path) {
      this.lastTap = { path, count: 0 };
      const forget = () => {
        this.lastTap = { path: "", count: 0 };
      };
      this.forgetting.hold(this.after(repeatedTapMs, forget));
    }
    if (++this.lastTap.count === 2) MainTabEvents.tappedTwice.emit(path);
  }

  findTab(link: string): string | undefined {
    return this.tabs.find(({ path, linkName }) => link === path || link === linkName)?.path;
  }

  selectTab(index: number): void {
    this.selectTabByPath(this.tabs[index]?.path ?? "");
  }

  /** Shows the tab with this path or title, the first one when there is none. */
  selectTabByPath(pathOrTitle: string): void {
    const chosen =
      this.tabs.find(({ path, title }) => path === pathOrTitle || title === pathOrTitle) ?? this.tabs[0]!;
    this.isChosen = true;
    this.path = chosen.path;
    this.visited.add(chosen.path);
    this.isVideoSectionActive = false; // the page that shows videos says so again
    if (chosen.event) Analytics.trackEvent(chosen.event);
    this.notify();
    MainTabEvents.selected.emit(chosen.path);
    void Container.find(AppConfigStore).loadIfMissing();
  }

  private setVideoSectionActive(isActive: boolean): void {
    const next = isActive && this.path === discoverPath;
    if (next === this.isVideoSectionActive) return;
    this.isVideoSectionActive = next;
    this.notify();
  }

  closeLoginTip(): void {
    this.isLoginTipAllowed = false;
    this.notify();
  }
}
