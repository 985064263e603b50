import { Container } from "../../kit/container.ts";
import { Service } from "../../kit/service.ts";
import { useView } from "../../kit/use_controller.tsx";
import { StorageService } from "../storage/storage_service.ts";
import { ResourceApi } from "./resource_api.ts";

/** Switches of the server, each with an optional text, that decide what cards, pay sheets and pop-ups show. */
export const ShowRuleKey = {
  rule0: 0,
  rule1: 1,
  rule2: 2,
  rule3: 3,
  rule4: 4,
  rule5: 5,
  rule6: 6,
  rule7: 7,
  rule8: 8,
  rule9: 9,
  rule11: 11,
  rule12: 12,
} as const;
export type ShowRuleKey = (typeof ShowRuleKey)[keyof typeof ShowRuleKey];

const ruleKeys = Object.values(ShowRuleKey);
const textOf = (rule: ShowRuleKey) => `show_rule_${rule}`;

const configKey = "showRuleConfig";
const contentKey = "showRuleContent";

export class ShowRuleService extends Service {
  /** The rules that are on, each with its text. */
  private rules: ReadonlyMap<ShowRuleKey, string> = new Map();
  private readonly loads = this.latest();

  flag(rule: ShowRuleKey): boolean {
    return this.rules.has(rule);
  }

  contentOf(rule: ShowRuleKey): string {
    return this.rules.get(rule) ?? "";
  }

  /** Takes the rules of the last time, so that pages are right before the network answers. */
  restore(): void {
    const on = StorageService.getStringList(configKey);
    const contents = StorageService.readJsonMap(contentKey) ?? {};
    const contentAt = (key: string) => (typeof contents[key] === "string" ? contents[key] : "");
    this.rules = new Map(
      ruleKeys.filter((rule) => on.includes(textOf(rule))).map((rule) => [rule, contentAt(textOf(rule))]),
    );
    this.notify();
  }

  /** Takes the server's rules; a failed request changes nothing. */
  async refresh(): Promise<void> {
    const entries = await this.loads.run(() => ResourceApi.fetchList("show_rule"));
    if (!entries) return;
    const contents = new Map(entries.map((entry) => [entry.button, entry.content]));
    const rules = new Map(
      ruleKeys
        .filter((rule) => contents.has(textOf(rule)))
        .map((rule) => [rule, contents.get(textOf(rule))!]),
    );
    if (isSame(rules, this.rules)) return;
    this.rules = rules;
    this.notify();
    await this.persist();
  }

  private async persist(): Promise<void> {
    const on = [...this.rules].map(([rule, content]) => [textOf(rule), content] as const);
    await Promise.all([
      StorageService.write(
        configKey,
        on.map(([key]) => key),
      ),
      StorageService.writeJson(contentKey, Object.fromEntries(on.filter(([, content]) => content !== ""))),
    ]);
  }
}

function isSame(a: ReadonlyMap<ShowRuleKey, string>, b: ReadonlyMap<ShowRuleKey, string>): boolean {
  return a.size === b.size && [...a].every(([rule, content]) => b.get(rule) === content);
}

/** Whether a rule is on; the calling view is redrawn when that changes. */
export function useShowRule(rule: ShowRuleKey): boolean {
  return useView(Container.find(ShowRuleService)).flag(rule);
}
