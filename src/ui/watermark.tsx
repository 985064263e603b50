import { useId } from "react";
import { Session } from "../core/session.ts";
import { useEmitter } from "../kit/use_emitter.ts";
import styles from "./watermark.module.css";

const tile = 80;
const gap = 10;

/** Lies over what was paid for and shows whose screen it is. It lets every touch through. */
export function UserWatermark() {
  const id = useId();
  const userId = useEmitter(Session.changes, () => Session.userId);
  if (userId.length <= 6) return null;
  return (
    <svg className={styles.layer} aria-hidden="true">
      <pattern id={id} width={tile + gap} height={tile + gap} patternUnits="userSpaceOnUse">
        <text
          x={tile / 2}
          y={tile / 2}
          transform={`rotate(-45 ${tile / 2} ${tile / 2})`}
          className={styles.text}
        >
          {userId.slice(-6)}
        </text>
      </pattern>
      <rect width="100%" height="100%" fill={`url(#${id})`} />
    </svg>
  );
}
