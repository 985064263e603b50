import { OutlinedButton } from "../../ui/controls/outlined_button.tsx";
import { ExpertAvatarImage, TeamLogoImage } from "../../ui/images/logo_images.tsx";
import type { FocusItem } from "./focus_models.ts";
import styles from "./focus_row.module.css";
import { ExpertFollows, TeamFollows } from "./follows.ts";

const followsOf = { expert: ExpertFollows, team: TeamFollows };

interface FocusRowProps {
  item: FocusItem;
  kind: "expert" | "team";
  onOpen?: () => void;
}

/** An expert or a team with its follow button. */
export function FocusRow({ item, kind, onOpen }: FocusRowProps) {
  const isFollowed = item.focus === 1;
  const who = (
    <>
      {kind === "expert" ? (
        <ExpertAvatarImage src={item.logo} diameter={40} />
      ) : (
        <TeamLogoImage src={item.logo} width={40} />
      )}
      <span className={styles.name}>{item.name}</span>
    </>
  );
  return (
    <div className={styles.row}>
      {onOpen ? (
        <button type="button" className={styles.who} onClick={onOpen}>
          {who}
        </button>
      ) : (
        <div className={styles.who}>{who}</div>
      )}
      <OutlinedButton
        label={isFollowed ? "已关注" : "关注"}
        isDone={isFollowed}
        subject={item.name}
        onTap={() => followsOf[kind].set(item.id, !isFollowed)}
      />
    </div>
  );
}
