import { type CSSProperties, useEffect, useRef, useState } from "react";
import styles from "./text.module.css";

interface ExpandableTextViewProps {
  text: string;
  /** How many lines a folded text shows. */
  lines: number;
  expandLabel: string;
  collapseLabel: string;
  style?: CSSProperties;
}

/** A text that is folded to its first lines until its label is tapped. */
export function ExpandableTextView({
  text,
  lines,
  expandLabel,
  collapseLabel,
  style,
}: ExpandableTextViewProps) {
  const content = useRef<HTMLParagraphElement>(null);
  const [isOpen, setIsOpen] = useState(false);
  const [isCut, setIsCut] = useState(false);
  // biome-ignore lint/correctness/useExhaustiveDependencies: another text may fit
  useEffect(() => {
    if (isOpen) return;
    const sizes = new ResizeObserver(([entry]) => {
      const { scrollHeight, clientHeight } = entry!.target;
      setIsCut(scrollHeight > clientHeight * (1 + 0.5 / lines)); // in Firefox letters reach out of the last line
    });
    sizes.observe(content.current!);
    return () => sizes.disconnect();
  }, [isOpen, text, lines]);

  const label = (
    <button
      type="button"
      className={styles.label}
      aria-expanded={isOpen}
      onClick={(event) => {
        event.stopPropagation(); // what the text stands on may be tapped too
        setIsOpen(!isOpen);
      }}
    >
      {isOpen ? collapseLabel : expandLabel}
    </button>
  );
  return (
    <div className={styles.expandable} style={style}>
      <p
        ref={content}
        className={isOpen ? styles.open : styles.folded}
        style={{ "--lines": lines } as CSSProperties}
      >
        <span>
          {isCut && !isOpen && label}
          {text}
          {isOpen && label}
        </span>
      </p>
    </div>
  );
}
