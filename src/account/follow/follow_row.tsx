import { ExpertAvatarImage, TeamLogoImage } from "../../ui/images/logo_images.tsx";
import { FollowButton } from "./follow_button.tsx";
import type { FollowItem } from "./follow_models.ts";
import styles from "./follow_row.module.css";
import { ExpertFollows, TeamFollows } from "./follows.ts";

const followsOf = { expert: ExpertFollows, team: TeamFollows };

interface FollowRowProps {
  item: FollowItem;
  kind: "expert" | "team";
  onOpen?: () => void;
}

/** An expert or a team with its follow button. */
export function FollowRow({ item, kind, onOpen }: FollowRowProps) {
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
