import { ChatGroupSendRoleType } from "../model/message_codes.ts";
import styles from "./group_role_badge.module.css";

const { kefu, manage, grouper } = ChatGroupSendRoleType;

const labels: Partial<Record<number, string>> = { [kefu]: "客服", [manage]: "管理员", [grouper]: "群主" };

/** What somebody is in a group; nothing for an ordinary member. */
export function GroupRoleBadge({ role }: { role: number | null }) {
  const label = labels[role ?? -1];
  return (
    label && (
      <span className={styles.badge} data-role={role}>
        {label}
      </span>
    )
  );
}
