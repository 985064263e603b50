import { useRef, useState } from "react";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { Session } from "../../core/session.ts";
import { Container } from "../../kit/container.ts";
import { useView } from "../../kit/use_controller.tsx";
import { useEmitter } from "../../kit/use_emitter.ts";
import { AppSocketClient } from "../../socket/app_socket_client.ts";
import { BarAction } from "../../ui/bars/bar_action.tsx";
import { PlainPage } from "../../ui/bars/plain_page.tsx";
import { AppImage } from "../../ui/images/app_image.tsx";
import { KeptCurrent } from "../../ui/kept_current.ts";
import { PageStateView } from "../../ui/page_states/page_state_view.tsx";
import { LoginRequiredView, SkeletonView } from "../../ui/page_states/state_views.tsx";
import { PullRefreshController } from "../../ui/refresh_list/pull_refresh_controller.ts";
import { useSeen } from "../../ui/use_seen.ts";
import { withdrawAllAnnouncements } from "./announce.ts";
import { MessageCenterController } from "./message_center_controller.ts";
import styles from "./message_center_rows.module.css";
import { MessageCenterItemView } from "./message_center_rows.tsx";

/** What reaches the user: notices and conversations. It stands under a main tab, and as a page of its own. */
export function MessageCenterPage() {
  const centre = useView(Container.find(MessageCenterController));
  const isSignedIn = useEmitter(Session.changes, () => Session.isSignedIn);
  // Both places may be open, and each is pulled and kept current by itself.
  const [refresher] = useState(() => new PullRefreshController({ onRefresh: () => centre.refresh() }));
  const [current] = useState(
    () => new KeptCurrent(() => centre.load(), { freshMs: 0, isHeard: AppSocketClient.isConnected }),
  );
  const page = useRef<HTMLDivElement>(null);
  useSeen(page, (isSeen) => {
    current.setSeen(isSeen); // another phone may have read something
    if (isSeen) withdrawAllAnnouncements();
  });
  return (
    <div ref={page} className={styles.page}>
      <PlainPage
        title="消息中心"
        scrolls={false}
        actions={
          <>
            <BarAction label="全部标为已读" onTap={() => centre.clearAllUnread()}>
              <AppImage src="assets/images/chat/chat_eraser.png" width={24} />
            </BarAction>
            <BarAction label="消息设置" onTap={() => AppRouter.push("/my/setting/pushSetting")}>
              <AppImage src="assets/images/chat/chat_setting.png" width={24} />
            </BarAction>
          </>
        }
      >
        {isSignedIn ? (
          <PageStateView
            state={centre.state}
            refresher={refresher}
            onRetry={() => centre.refresh()}
            loadingView={<SkeletonView kind="message" />}
            emptyText="暂无消息"
          >
            <MessageCenterItemView centre={centre} />
          </PageStateView>
        ) : (
          <LoginRequiredView />
        )}
      </PlainPage>
    </div>
  );
}
