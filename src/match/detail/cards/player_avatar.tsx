import { useState } from "react";
import styles from "./player_avatar.module.css";

interface PlayerAvatarProps {
  /** Of the team. */
  colour: string;
  /** Empty when there is none. */
  photo?: string;
  /** On the shirt: stands in for the photo until it is there. */
  number: string;
}

/** Fills the room it is given, in the shape of it. */
export function PlayerAvatar({ colour, photo = "", number }: PlayerAvatarProps) {
  const [loaded, setLoaded] = useState("");
  return (
    <span className={styles.avatar} style={{ borderColor: colour, background: colour }}>
      {number}
      {photo !== "" && (
        <img
          src={photo}
          alt=""
          draggable={false}
          data-loaded={photo === loaded}
          onLoad={() => setLoaded(photo)}
        />
      )}
    </span>
  );
}
