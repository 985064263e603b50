import { PlainPage } from "../../ui/bars/plain_page.tsx";
import { ListRows } from "../../ui/lists/list_rows.tsx";
import { LoadedView } from "../../ui/page_states/loaded_view.tsx";
import { useLoaded } from "../../ui/page_states/use_loaded.ts";
import { fetchGroupInfo } from "./group_chat_api.ts";
import { GroupMemberRow } from "./group_member_row.tsx";
import styles from "./group_members.module.css";

export function GroupMemberListPage({ groupId }: { groupId: number }) {
  const info = useLoaded(() => fetchGroupInfo(groupId));
  return (
    <PlainPage title="群成员" scrolls={false}>
      <LoadedView of={info}>
        {({ memberList }) => (
          <div className={styles.card}>
            <ListRows items={memberList} rowKey={({ memberId }) => memberId}>
              {(member) => <GroupMemberRow member={member} />}
            </ListRows>
          </div>
        )}
      </LoadedView>
    </PlainPage>
  );
}

export const GroupNoticePage = ({ notice }: { notice: string }) => (
  <PlainPage title="群公告">
    <p className={styles.notice}>{notice.trim() || "暂无群公告"}</p>
  </PlainPage>
);
