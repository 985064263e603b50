import { useState } from "react";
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
  const [failed, setFailed] = useState("");
  return (
    <span className={styles.avatar} style={{ borderColor: colour, background: colour }}>
      {number}
      {photo !== "" && photo !== failed && (
        <img src={photo} alt="" draggable={false} onError={() => setFailed(photo)} />
      )}
    </span>
  );
}
