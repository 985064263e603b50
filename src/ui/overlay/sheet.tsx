import { type ReactNode, useRef } from "react";
import styles from "./sheet.module.css";
import { useDragShut } from "./use_drag_shut.ts";

interface SheetProps {
  background?: string;
  cornerRadius: number;
  children: ReactNode;
}

/** A panel that rises from the bottom edge and can be dragged back down. */
export function Sheet({ background, cornerRadius, children }: SheetProps) {
  const panel = useRef<HTMLDivElement>(null);
  useDragShut(panel);
  return (
    <div
      ref={panel}
      className={`${styles.sheet} ${background ? styles.filled : ""}`}
      style={{
        background,
        borderRadius: background && `${cornerRadius}px ${cornerRadius}px 0 0`,
      }}
    >
      {children}
    </div>
  );
}
