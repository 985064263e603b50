import { useId, useLayoutEffect, useRef } from "react";
import styles from "./wheel.module.css";

const optionHeight = 40;

interface WheelProps {
  label: string;
  options: readonly string[];
  index: number;
  onChange: (index: number) => void;
}

/** A wheel of texts, turned by scrolling, by a tap on another text or with the arrow keys. */
export function Wheel({ label, options, index, onChange }: WheelProps) {
  const wheel = useRef<HTMLDivElement>(null);
  const name = useId();
  const startIndex = useRef(index).current;
  useLayoutEffect(() => {
    wheel.current!.scrollTop = startIndex * optionHeight;
  }, [startIndex]);
  const turnTo = (chosen: number) =>
    wheel.current!.scrollTo({ top: chosen * optionHeight, behavior: "smooth" });
  const read = () => {
    const reached = Math.round(wheel.current!.scrollTop / optionHeight);
    onChange(Math.min(Math.max(reached, 0), options.length - 1));
  };
  return (
    <div className={styles.window}>
      <div ref={wheel} role="radiogroup" aria-label={label} className={styles.wheel} onScroll={read}>
        {options.map((option, position) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: two options may read the same
          <label key={position} className={styles.option}>
            <input type="radio" name={name} checked={position === index} onChange={() => turnTo(position)} />
            {option}
          </label>
        ))}
      </div>
    </div>
  );
}
