import { type Key, type ReactNode, useLayoutEffect, useRef, useState } from "react";
import { flushSync } from "react-dom";
import { edgesOf } from "../../../platform/orientation.ts";
import { PlaceKeeper } from "../../../ui/lists/list_rows.tsx";
import { useScroll } from "../../../ui/lists/scroll_area.tsx";
import type { ScheduleController } from "./schedule_controller.ts";
import styles from "./schedule_list.module.css";
import { leastRoomBelow, matchRowHeight, roundHeaderHeight } from "./schedule_scroll.ts";

/** Rows are drawn this far beyond the screen, in points. */
const ahead = 800;
/** More are drawn when less than this is left of them. */
const near = 300;

interface ScheduleListProps<T> {
  schedule: Pick<ScheduleController<unknown>, "keys" | "ranges" | "openAtNextMatch">;
  /** The matches of each round. */
  rounds: readonly (readonly T[])[];
  header?: (round: number) => ReactNode;
  /** 0 for a match without an id: its place tells it then. */
  idOf: (match: T) => number;
  children: (match: T) => ReactNode;
}

/** The matches of a season, of which only those near the screen are on the page. Every row has the same height. */
export function ScheduleList<T>({ schedule, rounds, header, idOf, children }: ScheduleListProps<T>) {
  const { keys, ranges } = schedule;
  const scroll = useScroll();
  const block = useRef<HTMLDivElement>(null);
  const [drawn, setDrawn] = useState({ from: 0, to: 0 });

  useLayoutEffect(() => {
    const placeOf = (round: Key) => {
      const range = ranges[keys.indexOf(String(round))];
      return range && edgesOf(block.current!).top + range.start;
    };
    const rows = scroll.addRows({ placeOf });
    return () => rows.dispose();
  }, [scroll, keys, ranges]);

  // biome-ignore lint/correctness/useExhaustiveDependencies: only when the list appears
  useLayoutEffect(() => scroll.whenOnPage(() => schedule.openAtNextMatch()), [scroll]);

  useLayoutEffect(() => {
    let known = { from: 0, to: 0 };
    const look = (event?: Event) => {
      const list = scroll.element!;
      const from = edgesOf(list).top - edgesOf(block.current!).top;
      const to = from + list.clientHeight;
      if (known.from <= Math.max(0, from - near) && to + near <= known.to) return;
      const isBlank = from < known.from || known.to < to;
      known = { from: Math.max(0, from - ahead), to: to + ahead };
      // After a jump the screen would be empty until React comes to it.
      if (isBlank && event) flushSync(() => setDrawn(known));
      else setDrawn(known);
    };
    const ends = new AbortController();
    const size = new ResizeObserver(() => look());
    scroll.whenOnPage((list) => {
      look();
      list.addEventListener("scroll", look, { passive: true, signal: ends.signal });
      size.observe(list);
    });
    return () => {
      ends.abort();
      size.disconnect();
    };
  }, [scroll]);

  const last = ranges.at(-1) ?? { start: 0, end: 0 };
  /** Where the rounds have no headers one bar covers the upper edge. */
  const covered = header ? 0 : roundHeaderHeight;
  /** Every round can stand at the upper edge, and be the one that the bar names. */
  const roomBelow = `max(${leastRoomBelow}px, 100cqh - ${covered + last.end - last.start}px)`;
  return (
    <div ref={block} style={{ paddingBottom: roomBelow }}>
      <PlaceKeeper scroll={scroll} rows={() => matchesThenRounds(block.current!)} />
      {rounds.map((matches, round) => {
        const { start, end } = ranges[round]!;
        const isNear = start < drawn.to && drawn.from < end;
        if (!isNear) return <section key={keys[round]} style={{ height: end - start }} />;
        const rowsStart = end - matches.length * matchRowHeight;
        const first = Math.max(0, Math.floor((drawn.from - rowsStart) / matchRowHeight));
        const last = Math.ceil((drawn.to - rowsStart) / matchRowHeight);
        return (
          <section key={keys[round]} className={styles.section} style={{ height: end - start }}>
            {header && <div className={styles.header}>{header(round)}</div>}
            <div style={{ height: Math.min(first, matches.length) * matchRowHeight }} />
            {matches.slice(first, Math.max(first, last)).map((match, index) => (
              <div key={idOf(match) || `place ${first + index}`} className={styles.row}>
                {children(match)}
              </div>
            ))}
          </section>
        );
      })}
    </div>
  );
}

/** A match may no longer be drawn once much has come above it: then its round keeps its place. */
const matchesThenRounds = (block: Element) => [
  ...block.getElementsByClassName(styles.row!),
  ...block.children,
];
