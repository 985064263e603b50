import { Container } from "../../kit/container.ts";
import { Service } from "../../kit/service.ts";
import { allowDomains } from "../environment/own_hosts.ts";
import { tryDecodeJsonMap } from "../json/json_text.ts";
import { AppLogger } from "../log/app_logger.ts";
import { Wanted } from "../net/wanted.ts";
import { StorageService } from "../storage/storage_service.ts";
import { type NoticeRuleModel, readNoticeRule } from "./notice_rules.ts";
import { ResourceApi, type ResourceConfigItem, ResourceConfigItems } from "./resource_api.ts";
import { fetchResourceList, lastResourceList } from "./resource_lists.ts";
import { ShareDomains } from "./share_domain.ts";
import { ShowRuleService } from "./show_rules.ts";

const cacheKey = "app_start_data";
const textsList = "mine_config";
const marketingLists = ["app_marking", "expert_marketing"];

/** The configuration that the server delivers at start; the last known one serves until then, and without network. */
export class AppConfigStore extends Service<"marketing" | "odds"> {
  entries: readonly ResourceConfigItem[] = [];
  /** Pictures with a link that pages show; see `MarketingConfig`. */
  marketing: readonly ResourceConfigItem[] = [];
  isUnitControlOn = false;
  /** Texts that pay sheets show, by their ids. */
  noticeRules: readonly NoticeRuleModel[] = [];
  /** Users whose log is shown in the app. */
  logUsers: readonly string[] = [];
  readonly shareDomains = new ShareDomains();
  /** Whether the lists show odds before a match, and whose; without a choice those of the first company. */
  showsOdds = false;
  oddsCompanyId?: number;

  /** More texts of the editors, besides those among the entries. */
  private texts = lastResourceList(textsList) ?? [];
  private readonly askedEntries = this.ask("app_start", (entries) => this.keep(entries));
  private readonly askedNotices = this.ask("app_recharge_coupon", (entries) => {
    this.noticeRules = entries.map(readNoticeRule);
    this.notify();
  });
  private readonly askedTexts = this.ask(textsList, (entries) => this.showTexts(entries), fetchResourceList);
  private readonly askedMarketing = marketingLists.map((id) =>
    this.ask(id, (entries) => this.showMarketing(id, entries)),
  );
  private readonly marketingOf = new Map<string, readonly ResourceConfigItem[]>();

  get isVipConfigOn(): boolean {
    return this.findConfig("vip_config")?.content !== "0";
  }

  get isPointsConfigOn(): boolean {
    return this.findConfig("points_config")?.content !== "0";
  }

  /** A first start has none until the server answers. */
  get isThere(): boolean {
    return this.entries.length > 0;
  }

  findConfig(key: string): ResourceConfigItem | null {
    return this.entries.find((entry) => entry.button === key) ?? null;
  }

  findResources(title: string): ResourceConfigItem[] {
    return [...this.entries, ...this.texts].filter((entry) => entry.title === title);
  }

  findResource(title: string): ResourceConfigItem | null {
    return this.findResources(title)[0] ?? null;
  }

  /** Takes the entries of the last start, then the server's. A failed request leaves everything as it is. */
  async loadStartData(): Promise<void> {
    if (!this.isThere) this.restore();
    await Promise.all([
      this.askedEntries.load(),
      this.askedTexts.load(),
      Container.find(ShowRuleService).refresh(),
      this.askedNotices.load(),
      this.shareDomains.refresh("", true),
    ]);
  }

  async loadIfMissing(): Promise<void> {
    if (!this.isThere) await this.loadStartData();
  }

  /** For what it decides, which may be there before it. */
  untilThere(): Promise<void> {
    return new Promise((resolve) => {
      const look = () => {
        if (!this.isThere) return;
        stopListening();
        resolve();
      };
      const stopListening = this.subscribe("", look);
      look();
    });
  }

  async loadMarketing(): Promise<void> {
    await Promise.all(this.askedMarketing.map((list) => list.load()));
  }

  private ask(
    id: string,
    take: (entries: ResourceConfigItem[]) => unknown,
    fetch: typeof fetchResourceList = ResourceApi.requestList,
  ) {
    return this.own(new Wanted(() => fetch(id), take));
  }

  private async keep(entries: ResourceConfigItem[]): Promise<void> {
    this.apply(entries);
    await StorageService.setString(cacheKey, JSON.stringify(ResourceConfigItems.toJson(entries)));
  }

  private showTexts(entries: ResourceConfigItem[]): void {
    this.texts = entries;
    this.notify();
  }

  private showMarketing(id: string, entries: readonly ResourceConfigItem[]): void {
    this.marketingOf.set(id, entries);
    this.marketing = marketingLists.flatMap((list) => this.marketingOf.get(list) ?? []);
    this.notify("marketing");
  }

  /** Takes the entries of the last start; there are none on the first one. */
  restore(): void {
    const stored = StorageService.getString(cacheKey);
    if (stored === "") return;
    try {
      this.apply(ResourceConfigItems.fromJson(JSON.parse(stored)));
    } catch (error) {
      AppLogger.warning("Global", "获取启动资源失败：", {}, error);
    }
  }

  private apply(entries: readonly ResourceConfigItem[]): void {
    this.entries = entries;
    const unitControl = tryDecodeJsonMap(this.findConfig("unit_control")?.extInfo ?? "");
    this.isUnitControlOn = Number(unitControl?.state) >= 1;
    this.logUsers = [...new Set(namesIn(unitControl?.show_log_user).map((user) => user.toUpperCase()))];
    const allowed = tryDecodeJsonMap(this.findConfig("allow_domain")?.content ?? "");
    allowDomains(namesIn(allowed?.domain));
    this.notify();
  }
}

function namesIn(list: unknown): string[] {
  if (!Array.isArray(list)) return [];
  return list.map((name) => String(name).trim()).filter((name) => name !== "");
}

/** The JSON object that editors keep in an entry's content; empty when there is none. */
export function configItemJsonMap(entry: ResourceConfigItem | null): Record<string, unknown> {
  return tryDecodeJsonMap(entry?.content ?? "") ?? {};
}
