/*
 * Draws one row for an expert or a team, with `kind` choosing both the picture and the set of
 * follows that the button changes. The button gets `item.focus` only as the recorded state.
 */
import { ExpertAvatarImage, TeamLogoImage } from "../../ui/images/logo_images.tsx";
import type { FocusItem } from "./focus_models.ts";
import styles from "./focus_row.module.css";
import { FollowButton } from "./follow_button.tsx";
import { ExpertFollows, TeamFollows } from "./follows.ts";

const followsOf = { expert: ExpertFollows, team: TeamFollows };

interface FocusRowProps {
  item: FocusItem;
  kind: "expert" | "team";
  onOpen?: () => void;
}

/** An expert or a team with its follow button. */
export function FocusRow({ item, kind, onOpen }: FocusRowProps) {
  // Built once, since the same content goes into a button when `onOpen` is given and into a plain
  // `div` otherwise. The follow button stays outside it, as buttons can't be nested.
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
      <FollowButton id={item.id} recorded={item.focus} name={item.name} of={followsOf[kind]} />
    </div>
  );
}
