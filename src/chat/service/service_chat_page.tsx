import { useRef } from "react";
import { isUserInLogWhitelist } from "../../core/config/log_whitelist.ts";
import { useController, useView } from "../../kit/use_controller.tsx";
import { uploadLogs } from "../../media/log_upload/upload_logs.ts";
import { complaintPageUrl } from "../../media/share/share_content.ts";
import type { ServiceChatArguments } from "../../pages/chat_pages.ts";
import { openWebPage } from "../../pages/web_pages.ts";
import { BarAction } from "../../ui/bars/bar_action.tsx";
import { PlainPage } from "../../ui/bars/plain_page.tsx";
import { showChoiceSheet } from "../../ui/dialogs/choice_sheet.tsx";
import { AppImage } from "../../ui/images/app_image.tsx";
import { PageEmptyView } from "../../ui/page_states/state_views.tsx";
import { useSeen } from "../../ui/use_seen.ts";
import { ChatInputBar, PanelEntry } from "../views/chat_input_bar.tsx";
import { ChatRevokedNotice } from "../views/chat_item_base.tsx";
import { ChatMessageList } from "../views/chat_message_list.tsx";
import styles from "./service_chat.module.css";
import { ServiceChatController } from "./service_chat_controller.ts";

type ServiceChatPageProps = Required<ServiceChatArguments>;

/** A conversation with a customer service. */
export const ServiceChatPage = (opened: ServiceChatPageProps) =>
  opened.serviceId > 0 ? (
    <PlainPage
      title={opened.pageTitle || "客服会话"}
      scrolls={false}
      actions={
        <BarAction label="更多" onTap={showActions}>
          <AppImage src="assets/images/common/more_black.png" width={22} />
        </BarAction>
      }
    >
      <ServiceChat opened={opened} />
    </PlainPage>
  ) : (
    <PlainPage title="客服会话">
      <PageEmptyView />
    </PlainPage>
  );

/** The messages and what the user writes, on a page or in a sheet. */
export function ServiceChat({ opened }: { opened: ServiceChatPageProps }) {
  const chat = useController(ServiceChatController, () => new ServiceChatController(opened), { id: "page" });
  const part = useRef<HTMLDivElement>(null);
  useSeen(part, (isSeen) => chat.setSeen(isSeen));
  return (
    <div ref={part} className={styles.chat}>
      <ChatMessageList chat={chat} greeting={<Greeting chat={chat} />} />
      <ChatInputBar chat={chat}>
        {isUserInLogWhitelist() && (
          <PanelEntry
            label="上传日志"
            icon="assets/images/chat/chat_input_log.png"
            onTap={() => {
              chat.togglePanel(false);
              void uploadLogs("chat_plus");
            }}
          />
        )}
      </ChatInputBar>
    </div>
  );
}

function Greeting({ chat }: { chat: ServiceChatController }) {
  const { greeting } = useView(chat, "list");
  return greeting && <ChatRevokedNotice text={greeting} />;
}

async function showActions(): Promise<void> {
  const choices = isUserInLogWhitelist() ? (["举报", "上传日志"] as const) : (["举报"] as const);
  const chosen = await showChoiceSheet(choices, { label: "更多" });
  if (chosen === "举报") void openWebPage({ url: complaintPageUrl(), title: "举报" });
  if (chosen === "上传日志") void uploadLogs("chat_more");
}
