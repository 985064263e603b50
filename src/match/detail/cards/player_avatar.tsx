import { OptionalImage } from "../../../ui/images/optional_image.tsx";
import styles from "./player_avatar.module.css";

interface PlayerAvatarProps {
  /** Of the team. */
  colour: string;
  /** Empty when there is none. */
  photo?: string;
  /** On the shirt: stands in for the photo. */
  number: string;
}

/** Fills the room it is given, in the shape of it. */
export function PlayerAvatar({ colour, photo = "", number }: PlayerAvatarProps) {
  return (
    <span className={styles.avatar} style={{ borderColor: colour, background: colour }}>
      {number}
      <OptionalImage src={photo} />
    </span>
  );
}
