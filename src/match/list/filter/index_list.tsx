/*
 * Lays out the sections in a scroll area and turns the height of a finger on the letter bar into a
 * section to scroll to. Pressing the bar captures the pointer, each move then scrolls again, and
 * losing the capture ends it. The touched tag is both the letter of the hint and the sign that a
 * drag is going on.
 */
import { type PointerEvent, type ReactNode, useRef, useState } from "react";
import { ScrollArea } from "../../../ui/lists/scroll_area.tsx";
import { ScrollController } from "../../../ui/lists/scroll_controller.ts";
import styles from "./index_list.module.css";

/**
 * Tags must be unique: they are the React keys and lead to the section's element.
 */
interface IndexListProps {
  sections: readonly { tag: string; title: string; content: ReactNode }[];
  /** Called whenever a finger touches any of it. */
  onTouched: () => void;
}

/** Sections under titles that stay in sight, and a bar of letters along which a finger moves from one to another. */
export function IndexList({ sections, onTouched }: IndexListProps) {
  const [scroll] = useState(() => new ScrollController());
  const places = useRef(new Map<string, HTMLElement>());
  const [touched, setTouched] = useState<string | null>(null);

  const follow = ({ currentTarget, clientY }: PointerEvent) => {
    const { top, height } = currentTarget.getBoundingClientRect();
    // With 20 sections on a bar of 400 px, 130 px down gives 6. A finger above or below the bar
    // gives -1 or 20, say, which the next line clamps to 0 or 19.
    const index = Math.floor(((clientY - top) / height) * sections.length);
    const { tag } = sections[Math.min(Math.max(index, 0), sections.length - 1)]!;
    setTouched(tag);
    // A section at 340 in a list that starts at 100 moves the scroll by 240; one above the top
    // gives a negative step.
    const list = scroll.element!;
    list.scrollTop += places.current.get(tag)!.getBoundingClientRect().top - list.getBoundingClientRect().top;
  };
  const begin = (event: PointerEvent) => {
    // Captured, the pointer keeps sending moves to the bar when the finger slides off it.
    event.currentTarget.setPointerCapture(event.pointerId);
    follow(event);
  };

  return (
    <div className={styles.list} onPointerDown={onTouched}>
      <ScrollArea controller={scroll}>
        {sections.map(({ tag, title, content }) => (
          <section
            key={tag}
            ref={(place) => {
              // React also calls this with null when an element goes or the ref is renewed.
              if (place) places.current.set(tag, place);
            }}
          >
            <h2 className={styles.title}>{title}</h2>
            {content}
          </section>
        ))}
      </ScrollArea>
      <div
        className={styles.bar}
        aria-hidden
        onPointerDown={begin}
        onPointerMove={(event) => touched !== null && follow(event)}
        onLostPointerCapture={() => setTouched(null)}
      >
        {sections.map(({ tag }) => (
          <span key={tag}>{tag}</span>
        ))}
      </div>
      {touched !== null && <div className={styles.hint}>{touched}</div>}
    </div>
  );
}
