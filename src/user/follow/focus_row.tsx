import { OutlinedButton } from "../../ui/controls/outlined_button.tsx";
import { AppImage } from "../../ui/images/app_image.tsx";
import type { FocusItem } from "./focus_models.ts";
import styles from "./focus_row.module.css";
import type { Follows } from "./follows.ts";

interface FocusRowProps {
  item: FocusItem;
  follows: Follows;
  /** A round picture for people, a whole one for clubs. */
  kind: "expert" | "team";
  onOpen?: () => void;
}

/** An expert or a team with its follow button. */
export function FocusRow({ item, follows, kind, onOpen }: FocusRowProps) {
  const isFollowed = item.focus === 1;
  const who = (
    <>
      <AppImage
        src={item.logo}
        placeholder={`assets/images/common/placeholder/placeholder_${kind}_logo.png`}
        width={40}
        radius={kind === "expert" ? 20 : 0}
      />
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
        onTap={() => follows.set(item.id, !isFollowed)}
      />
    </div>
  );
}
