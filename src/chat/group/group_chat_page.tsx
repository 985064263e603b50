/*
 * Lays out a group chat around one `GroupChatController`: the bar with its "更多" sheet, the notice,
 * the messages with the offered mention, and the input. The controller holds the state, and the
 * parts read from it and call back into it. The notice and the offered mention follow its "list"
 * notifications by `useView`, apart from the page. Choosing a member or an entry of the sheet
 * waits for the user, so what is needed afterwards is read from the controller again.
 */
import { useRef } from "react";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { useController, useView } from "../../kit/use_controller.tsx";
import { complaintPageUrl } from "../../media/share/share_content.ts";
import {
  type GroupChatArguments,
  openGroupMembers,
  openGroupNotice,
  openGroupQrCode,
} from "../../pages/chat_pages.ts";
import { openWebPage } from "../../pages/web_pages.ts";
import { BarAction } from "../../ui/bars/bar_action.tsx";
import { PlainPage } from "../../ui/bars/plain_page.tsx";
import { showChoiceSheet } from "../../ui/dialogs/choice_sheet.tsx";
import { AppImage } from "../../ui/images/app_image.tsx";
import { showLoadingWhile } from "../../ui/overlay/loading_overlay.tsx";
import { PageEmptyView } from "../../ui/page_states/state_views.tsx";
import { useSeen } from "../../ui/use_seen.ts";
import { ChatInputBar } from "../views/chat_input_bar.tsx";
import { ChatMessageList } from "../views/chat_message_list.tsx";
import styles from "./group_chat.module.css";
import { GroupChatController } from "./group_chat_controller.ts";
import { pickMember } from "./group_mention_picker.tsx";
import { GroupNoticeBar } from "./group_notice_bar.tsx";

/**
 * The id is checked outside `GroupChat` so that no controller is made, and nothing requested, for
 * an id of 0 or less.
 */
export const GroupChatPage = (opened: Required<GroupChatArguments>) =>
  opened.groupId > 0 ? (
    <GroupChat opened={opened} />
  ) : (
    <PlainPage>
      <PageEmptyView />
    </PlainPage>
  );

function GroupChat({ opened }: { opened: Required<GroupChatArguments> }) {
  const chat = useController(GroupChatController, () => new GroupChatController(opened), { id: "page" });
  const part = useRef<HTMLDivElement>(null);
  // Being seen matters beyond drawing: it lets messages be marked as read, and coming back after a
  // while loads the group anew.
  useSeen(part, (isSeen) => chat.setSeen(isSeen));
  return (
    <PlainPage
      title={chat.name}
      scrolls={false}
      actions={
        !chat.isOver && (
          <BarAction label="更多" onTap={() => showMore(chat)}>
            <AppImage src="assets/images/common/more_black.png" width={22} />
          </BarAction>
        )
      }
    >
      <div ref={part} className={styles.chat}>
        <GroupNotice chat={chat} />
        <ChatMessageList
          chat={chat}
          onMention={({ id, name }) => chat.mention({ memberId: id, memberName: name })}
        >
          <OfferedMention chat={chat} />
        </ChatMessageList>
        <GroupInput chat={chat} />
      </div>
    </PlainPage>
  );
}

function GroupNotice({ chat }: { chat: GroupChatController }) {
  // `closeNotice` notifies "list" alone, so the bar has to listen to that to vanish.
  const { notice, isNoticeShown } = useView(chat, "list");
  return (
    isNoticeShown && (
      <GroupNoticeBar
        notice={notice}
        onTap={() => openGroupNotice({ notice })}
        onClose={() => chat.closeNotice()}
      />
    )
  );
}

function OfferedMention({ chat }: { chat: GroupChatController }) {
  const { offeredMention } = useView(chat, "list");
  return (
    offeredMention !== null && (
      <button type="button" className={styles.mention} onClick={() => chat.showMention(offeredMention)}>
        有人@我
      </button>
    )
  );
}

function GroupInput({ chat }: { chat: GroupChatController }) {
  // The reason for silence comes before the check for the end: a group that is both muted and over
  // still shows the text.
  if (chat.muteText !== "") return <p className={styles.muted}>{chat.muteText}</p>;
  if (chat.isOver) return null;
  const mention = async (at: number) => {
    // The place is marked before the first wait. If the user has gone elsewhere while the members
    // were loading, the picker must not open over another page.
    const isStillHere = AppRouter.markPlace();
    if (!chat.info.data) await showLoadingWhile(chat.info.load());
    if (!isStillHere()) return;
    // `others` is read after the loading, as it is empty until the record is there. `at` is where
    // the "@" was typed, which the chosen member replaces; without a choice the field just gets
    // the focus back.
    const member = await pickMember(chat.others);
    if (member) chat.mention(member, at);
    else chat.field?.focus();
  };
  return <ChatInputBar chat={chat} onAt={mention} />;
}

async function showMore(chat: GroupChatController): Promise<void> {
  const { info, members, most } = chat;
  // Three members of at most 200 give "（3/200）", and "（3）" when `most` is 0. Before the record has
  // come there is no count, since "（0）" would be wrong.
  const count = info.data ? `（${members.length}${most > 0 ? `/${most}` : ""}）` : "";
  // The order must match that of `open` below, as the chosen text is turned into an index: "群聊码"
  // is 1 and opens the QR code.
  const choices = ["群公告", "群聊码", `群成员${count}`, "举报"];
  const chosen = choices.indexOf((await showChoiceSheet(choices, { label: "更多" })) ?? "");
  const { groupId, name: groupName, logo: groupLogo, notice } = chat; // some of it may have come meanwhile
  const open = [
    () => openGroupNotice({ notice }),
    () => openGroupQrCode({ groupId, groupName, groupLogo }),
    () => openGroupMembers({ groupId }),
    () => openWebPage({ url: complaintPageUrl(), title: "举报" }),
  ];
  // A sheet closed without a choice gives the index -1, where `open` has nothing, so nothing is
  // called.
  void open[chosen]?.();
}
