/*
 * Shows the messages of one category as a list that loads more as the user pulls, with an action
 * that marks them all as read. The page holds no state: the controller loads the rows and changes
 * them, and a tap on a row or on the action goes back to it. An empty list has its own view, which
 * also answers a pull.
 */
import { showToastMessage } from "../../kit/toast.ts";
import { useController } from "../../kit/use_controller.tsx";
import { BarAction } from "../../ui/bars/bar_action.tsx";
import { PlainPage } from "../../ui/bars/plain_page.tsx";
import { AppImage } from "../../ui/images/app_image.tsx";
import { CurrentPart } from "../../ui/page_states/current_part.tsx";
import { LoadedPagesView } from "../../ui/page_states/loaded_pages_view.tsx";
import { PageEmptyView } from "../../ui/page_states/state_views.tsx";
import type { FooterTexts } from "../../ui/refresh_list/load_more_footer.tsx";
import { usePullBeyondEnd } from "../../ui/refresh_list/use_pull_beyond_end.ts";
import { UserMessageListController } from "./user_message_list_controller.ts";
import { UserMessageRow } from "./user_message_row.tsx";
import { categoryOf } from "./user_messages.ts";

const footer: FooterTexts = {
  idle: "上拉刷新",
  release: "松开刷新",
  loading: "正在加载更多的数据...",
  done: "刷新完成",
  failed: "刷新失败",
  noMore: "没有更多内容了~",
  pulledInVain: "没有更多数据了",
  updated: "上次更新时间 %T",
};

/** Who pulls for more is told that there is nothing. */
function NoMessages() {
  // A pull on the empty page is answered here with a toast; the texts in `footer` are given to the
  // list.
  usePullBeyondEnd(true, () => showToastMessage("暂无数据"));
  return <PageEmptyView text="暂无消息" />;
}

/** What the app has told the user: system notices, or news of what was subscribed. */
export function UserMessageListPage({ type }: { type: number }) {
  const controller = useController(UserMessageListController, () => new UserMessageListController(type));
  // A `type` that `categoryOf` doesn't know, such as 3, leaves the title blank, but its messages
  // are still asked for under that number.
  return (
    <PlainPage
      title={categoryOf(type).title}
      scrolls={false}
      actions={
        <BarAction label="全部标为已读" onTap={() => controller.markAllRead()}>
          <AppImage src="assets/images/chat/chat_eraser.png" width={24} />
        </BarAction>
      }
    >
      {/* Another phone may have read something. */}
      <CurrentPart of={[controller.messages]} isLive={false}>
        <LoadedPagesView of={controller.messages} emptyView={<NoMessages />} footer={footer}>
          {(message) => <UserMessageRow message={message} onTap={() => controller.openMessage(message)} />}
        </LoadedPagesView>
      </CurrentPart>
    </PlainPage>
  );
}
