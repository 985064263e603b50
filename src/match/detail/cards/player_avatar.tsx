import { useState } from "react";
import { useLostPicture } from "../../../ui/images/lost_pictures.ts";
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
  const lost = useLostPicture(photo);
  const [loaded, setLoaded] = useState("");
  return (
    <span className={styles.avatar} style={{ borderColor: colour, background: colour }}>
      {number}
      {photo !== "" && !lost.isMissing && (
        <img
          src={photo}
          alt=""
          draggable={false}
          data-loaded={photo === loaded}
          onLoad={() => {
            lost.onLoad();
            setLoaded(photo);
          }}
          onError={lost.onError}
        />
      )}
    </span>
  );
}
