import type { CSSProperties, ReactNode, Ref } from "react";
import { useFadingControls } from "../../../ui/controls/use_fading_controls.ts";
import styles from "./player_box.module.css";

const controlsMs = 3_000;

interface PlayerBoxProps {
  ref?: Ref<HTMLDivElement>;
  /** Below the status bar, while the phone is upright. */
  height: number;
  /** Fills the screen. */
  isFull: boolean;
  controls: ReactNode;
  children: ReactNode;
}

/** What plays in place of a match's head, with controls over it. */
export function PlayerBox({ ref, height, isFull, controls, children }: PlayerBoxProps) {
  const { areShown, onTap } = useFadingControls(controlsMs);
  return (
    <div className={styles.room} style={{ "--height": `${height}px` } as CSSProperties}>
      <div ref={ref} className={styles.box} data-full={isFull}>
        {/* biome-ignore lint/a11y/useKeyWithClickEvents: the controls are there for the keyboard all the time */}
        {/* biome-ignore lint/a11y/noStaticElementInteractions: as above */}
        <div className={styles.picture} onClick={onTap}>
          {children}
          <div className={styles.controls} data-shown={areShown}>
            {controls}
          </div>
        </div>
      </div>
    </div>
  );
}
