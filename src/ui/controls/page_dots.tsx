import styles from "./page_dots.module.css";

interface PageDotsStyle {
  /** Height of all dots, width of those that aren't active. */
  size: number;
  activeWidth: number;
  colour: string;
  activeColour: string;
  /** On either side of a dot. */
  spacing: number;
}

const carouselDots: PageDotsStyle = {
  size: 6,
  activeWidth: 16,
  colour: "#ffffff",
  activeColour: "var(--brand)",
  spacing: 2,
};

interface PageDotsProps {
  count: number;
  /** The page on the screen. */
  index: number;
  style?: PageDotsStyle;
  /** Of the change to another dot, in milliseconds. */
  duration?: number;
}

/** The dots under a carousel: one for each page, the one on the screen longer than the others. */
export function PageDots({ count, index, style = carouselDots, duration = 0 }: PageDotsProps) {
  const active = Math.min(index, count - 1);
  return (
    <div className={styles.dots} style={{ height: style.size }} aria-hidden="true">
      {Array.from({ length: count }, (_, dot) => (
        <i
          // biome-ignore lint/suspicious/noArrayIndexKey: a dot is nothing but its place
          key={dot}
          style={{
            width: dot === active ? style.activeWidth : style.size,
            margin: `0 ${style.spacing}px`,
            borderRadius: style.size / 2,
            background: dot === active ? style.activeColour : style.colour,
            transition: `width ${duration}ms, background ${duration}ms`,
          }}
        />
      ))}
    </div>
  );
}
