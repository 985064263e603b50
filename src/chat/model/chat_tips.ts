import { AppConfigStore, configItemJsonMap } from "../../core/config/config_store.ts";
import { parseIntOrZero } from "../../core/json/schema.ts";
import { Container } from "../../kit/container.ts";

const usualLimitSeconds = 300;

/** What the editors have set for all chats. */
export function chatTipsConfig() {
  const tips = configItemJsonMap(Container.find(AppConfigStore).findResource("chat_tips"));
  const textOf = (name: string) => String(tips[name] ?? "").trim();
  return {
    isEveryGroupMuted: parseIntOrZero(tips.shut_group) === 1,
    mutedText: textOf("shut_text"),
    personMutedText: textOf("shut_person_text"),
    revokeTimeLimitSeconds: Math.max(0, parseIntOrZero(tips.revokeTime)) || usualLimitSeconds,
    revokeTimeoutText: textOf("revokeText") || "此消息已超过撤回时限",
  };
}
