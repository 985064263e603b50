import { Container } from "../../kit/container.ts";
import { Service } from "../../kit/service.ts";
import { useView } from "../../kit/use_controller.tsx";
import { Wanted } from "../net/wanted.ts";
import { StorageService } from "../storage/storage_service.ts";
import { ResourceApi, type ResourceConfigItem } from "./resource_api.ts";

/** Switches of the server, each with an optional text, that decide what cards, pay sheets and pop-ups show. */
export const ShowRuleKey = {
  openingTab: 0,
  expertRecords: 1,
  planPicks: 2,
  planCounts: 3,
  rankings: 4,
  homeSubTabs: 5,
  threeMatchPlans: 6,
  expertLeagues: 7,
  unused: 8,
  boughtPlanPicks: 9,
  homeChannel: 11,
  diamondUnit: 12,
} as const;
export type ShowRuleKey = (typeof ShowRuleKey)[keyof typeof ShowRuleKey];

const ruleKeys = Object.values(ShowRuleKey);
const textOf = (rule: ShowRuleKey) => `show_rule_${rule}`;

const configKey = "showRuleConfig";
const contentKey = "showRuleContent";

interface ShowRule {
  isOn: boolean;
  content: string;
}

type ShowRules = ReadonlyMap<ShowRuleKey, ShowRule>;

const readRules = (read: (key: string) => ShowRule): ShowRules =>
  new Map(ruleKeys.map((rule) => [rule, read(textOf(rule))]));

export class ShowRuleService extends Service {
  /** Whether the server has been asked and hasn't answered yet. */
  isLoading = false;

  private rules = readRules(() => ({ isOn: false, content: "" }));
  private readonly asked = this.own(
    new Wanted(
      () => ResourceApi.requestList("show_rule"),
      (entries) => this.read(entries),
      () => this.goOnWithout(),
    ),
  );

  flag(rule: ShowRuleKey): boolean {
    return this.rules.get(rule)!.isOn;
  }

  contentOf(rule: ShowRuleKey): string {
    return this.rules.get(rule)!.content;
  }

  /** Takes the rules of the last time, so that pages are right before the network answers. */
  restore(): void {
    const on = StorageService.getStringList(configKey);
    const contents = StorageService.readJsonMap(contentKey) ?? {};
    this.rules = readRules((key) => {
      const content = contents[key];
      return { isOn: on.includes(key), content: typeof content === "string" ? content : "" };
    });
    this.notify();
  }

  /** Takes the server's rules; a failed request changes nothing. */
  async refresh(): Promise<void> {
    this.isLoading = true;
    await this.asked.load();
  }

  /** Whoever waits for the rules does without them. */
  private goOnWithout(): void {
    this.isLoading = false;
    this.notify();
  }

  private async read(entries: readonly ResourceConfigItem[]): Promise<void> {
    this.isLoading = false;
    const contents = new Map(entries.map((entry) => [entry.button, entry.content]));
    await this.take(readRules((key) => ({ isOn: contents.has(key), content: contents.get(key) ?? "" })));
  }

  /** For developers: counts until the server's rules come again. */
  async change(rule: ShowRuleKey, change: Partial<ShowRule>): Promise<void> {
    await this.take(new Map(this.rules).set(rule, { ...this.rules.get(rule)!, ...change }));
  }

  private async take(rules: ShowRules): Promise<void> {
    const isNew = !isSame(rules, this.rules);
    this.rules = rules;
    this.notify();
    if (!isNew) return;
    const stored = [...rules].map(([rule, { isOn, content }]) => ({ key: textOf(rule), isOn, content }));
    const on = stored.filter(({ isOn }) => isOn).map(({ key }) => key);
    const contents = stored.filter(({ content }) => content !== "").map(({ key, content }) => [key, content]);
    await Promise.all([
      StorageService.write(configKey, on),
      StorageService.writeJson(contentKey, Object.fromEntries(contents)),
    ]);
  }
}

const isSame = (a: ShowRules, b: ShowRules) =>
  ruleKeys.every((rule) => {
    const [one, other] = [a.get(rule)!, b.get(rule)!];
    return one.isOn === other.isOn && one.content === other.content;
  });

/** Whether a rule is on; the calling view is redrawn when that changes. */
export function useShowRule(rule: ShowRuleKey): boolean {
  return useView(Container.find(ShowRuleService)).flag(rule);
}
