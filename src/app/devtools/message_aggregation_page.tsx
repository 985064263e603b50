/*
 * Sends made-up notices to the `InAppNoticeOverlay` on demand, one or ten at a time, so that their
 * grouping can be watched.
 */
import { Container } from "../../kit/container.ts";
import { showToastMessage } from "../../kit/toast.ts";
import { InAppNoticeOverlay } from "../../messages/notices/in_app_notice_overlay.tsx";
import { PlainPage } from "../../ui/bars/plain_page.tsx";
import { SettingsCard, SettingsRow } from "../../ui/settings/settings_card.tsx";

/**
 * Lives outside the page, so numbers and ids go on rising when the page is opened again and no id
 * repeats within a run.
 */
let count = 0;

function letNoticesCome(times: number, mentionsMe = false): void {
  const overlay = Container.find(InAppNoticeOverlay);
  for (let time = 1; time <= times; time++) {
    const title = `第${++count}条消息`;
    overlay.addMessage({
      id: `test_${count}`,
      title,
      content: "比赛还有十分钟开始，首发名单已经公布",
      isChat: mentionsMe,
      mentionsMe,
      // Uses this round's own `title`; reading `count` here would name the latest message at every
      // tap.
      onTap: () => showToastMessage(`打开了${title}`),
    });
  }
}

/** Lets notices come in, to see how several become one card. */
export const MessageAggregationPage = () => (
  <PlainPage title="消息聚合">
    <SettingsCard>
      <SettingsRow title="来一条消息" onTap={() => letNoticesCome(1)} />
      <SettingsRow title="来一条@我的消息" onTap={() => letNoticesCome(1, true)} />
      <SettingsRow title="来十条消息" onTap={() => letNoticesCome(10)} />
    </SettingsCard>
  </PlainPage>
);
