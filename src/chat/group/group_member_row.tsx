import { UserAvatarImage } from "../../ui/images/logo_images.tsx";
import type { GroupMemberModel } from "../model/group_message.ts";
import { GroupRoleBadge } from "../views/group_role_badge.tsx";
import styles from "./group_members.module.css";

interface GroupMemberRowProps {
  member: GroupMemberModel;
  onTap?: () => void;
}

export function GroupMemberRow({ member: { memberAvatar, memberName, role }, onTap }: GroupMemberRowProps) {
  const content = (
    <>
      <UserAvatarImage src={memberAvatar} diameter={onTap ? 40 : 44} />
      <span className={styles.name}>{memberName}</span>
      <GroupRoleBadge role={role} />
    </>
  );
  if (!onTap) return <div className={styles.member}>{content}</div>;
  return (
    <button type="button" className={styles.member} onClick={onTap}>
      {content}
    </button>
  );
}
