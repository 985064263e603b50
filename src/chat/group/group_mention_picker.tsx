import { useState } from "react";
import { useRoute } from "../../kit/page_stack_view.tsx";
import { AppImage } from "../../ui/images/app_image.tsx";
import { AppTextInput } from "../../ui/inputs/app_text_input.tsx";
import { Form } from "../../ui/inputs/form.tsx";
import { ListRows } from "../../ui/lists/list_rows.tsx";
import { ScrollArea } from "../../ui/lists/scroll_area.tsx";
import { showAppGeneralDialog } from "../../ui/overlay/app_overlays.tsx";
import type { GroupMemberModel } from "../model/group_message.ts";
import { GroupMemberRow } from "./group_member_row.tsx";
import styles from "./group_members.module.css";

/** Lets the user choose whom his message calls. */
export const pickMember = (members: readonly GroupMemberModel[]) =>
  showAppGeneralDialog<GroupMemberModel>(<GroupMentionPicker members={members} />, {
    background: "var(--surface)",
    cornerRadius: 16,
    label: "选择要提醒的人",
  });

function GroupMentionPicker({ members }: { members: readonly GroupMemberModel[] }) {
  const { close } = useRoute();
  const [text, setText] = useState("");
  const keyword = text.trim();
  const found = members.filter(({ memberName }) => memberName.includes(keyword));
  return (
    <div className={styles.picker}>
      <header className={styles.head}>
        <h2>选择要提醒的人</h2>
        <button type="button" aria-label="关闭" onClick={() => close()}>
          <AppImage src="assets/images/common/close_black.png" width={14} />
        </button>
      </header>
      <Form className={styles.search} onSubmit={() => {}}>
        <AppImage src="assets/images/common/search_icon.png" width={16} />
        <AppTextInput
          value={text}
          onChange={setText}
          placeholder="搜索用户名称"
          aria-label="搜索用户名称"
          enterKeyHint="search"
        />
      </Form>
      {keyword !== "" && <p className={styles.caption}>搜索结果</p>}
      <ScrollArea>
        <ListRows items={found} rowKey={({ memberId }) => memberId}>
          {(member) => <GroupMemberRow member={member} onTap={() => close(member)} />}
        </ListRows>
        {found.length === 0 && <p className={styles.none}>暂无可提醒成员</p>}
      </ScrollArea>
    </div>
  );
}
