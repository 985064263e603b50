import type { ReactNode } from "react";
import { PlayerAvatar } from "./player_avatar.tsx";
import styles from "./player_row.module.css";

interface PlayerRowProps {
  colour: string;
  photo?: string;
  number: string;
  name: string;
  /** Behind the name. */
  mark?: ReactNode;
  /** The second line; cut when it is too long. */
  details: string;
  /** Behind the details. */
  children?: ReactNode;
}

/** One player in a column of a card. */
export const PlayerRow = ({ colour, photo, number, name, mark, details, children }: PlayerRowProps) => (
  <li className={styles.row}>
    <span className={styles.avatar}>
      <PlayerAvatar colour={colour} photo={photo} number={number} />
    </span>
    <span className={styles.name}>
      <b>{name}</b>
      {mark}
    </span>
    <span className={styles.details}>
      <span>{details}</span>
      {children}
    </span>
  </li>
);

interface TwoColumnsProps {
  left: ReactNode;
  right: ReactNode;
}

/** The players of both teams, side by side. */
export const TwoColumns = ({ left, right }: TwoColumnsProps) => (
  <div className={styles.columns}>
    <ul>{left}</ul>
    <ul>{right}</ul>
  </div>
);
