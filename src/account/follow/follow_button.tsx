import { OutlinedButton } from "../../ui/controls/outlined_button.tsx";
import { ExpertFollows, useFollows } from "./follows.ts";

interface FollowButtonProps {
  id: string;
  /** What the record says: 1 when the user follows it. */
  recorded: number | boolean;
  name: string;
  of?: typeof ExpertFollows;
  small?: boolean;
}

/** Follows an expert or a team, or ends that, beside its name in a list. */
export function FollowButton({ id, recorded, name, of = ExpertFollows, small }: FollowButtonProps) {
  const isFollowed = useFollows(id, recorded, of);
  return (
    <OutlinedButton
      label={isFollowed ? "已关注" : "关注"}
      isDone={isFollowed}
      subject={name}
      onTap={() => of.set(id, !isFollowed)}
      small={small}
    />
  );
}
