import {
  Component,
  type Key,
  type ReactNode,
  useEffect,
  useEffectEvent,
  useLayoutEffect,
  useMemo,
  useRef,
  useState,
} from "react";
import { flushSync } from "react-dom";
import { edgesOf } from "../../platform/orientation.ts";
import styles from "./list_rows.module.css";
import { RowHeights, type RowRange } from "./row_heights.ts";
import { RowKeys } from "./row_keys.ts";
import { useScroll } from "./scroll_area.tsx";
import type { ScrollController } from "./scroll_controller.ts";

/**
 * How far beyond the screen, in points. When a row is missing that is as near as `near`, all as far as `ahead` are drawn;
 * they are taken off further away than `away`. A list that appears or jumps draws no more than the screen shows.
 */
const near = 200;
const ahead = 700;
const away = 1400;
/**
 * Until the user moves the list, those beyond the screen wait until those on it have stayed for so long: the first ones can
 * be touched sooner, and where hundreds write nothing is drawn that nobody sees.
 */
const restMs = 500;

interface ListRowsProps<T> {
  items: readonly T[];
  /** Tells the rows apart, also when the list has been loaded anew. */
  rowKey: (item: T) => Key;
  /** How high rows are thought to be until the first have been measured: with a good guess none is drawn in vain. */
  rowHeight?: number;
  children: (item: T, index: number) => ReactNode;
}

/**
 * The rows of a long list; only those near the screen are on the page. It stands anywhere inside a `ScrollArea` or
 * `RefreshList`, below a header or beside other rows. What the user looks at keeps its place when rows come and go.
 */
export function ListRows<T>({ items: given, rowKey, rowHeight, children }: ListRowsProps<T>) {
  const scroll = useScroll();
  const block = useRef<HTMLDivElement>(null);
  const [heights] = useState(() => new RowHeights(rowHeight));
  const [rowKeys] = useState(() => new RowKeys<T>());
  // biome-ignore lint/correctness/useExhaustiveDependencies: what tells the rows apart stays the same
  const { items, keys } = useMemo(() => rowKeys.follow(given, rowKey), [given]);
  const [drawn, setDrawn] = useState({ keys, first: 0, end: 0 });
  /** The rows on the screen. */
  const seen = useRef<readonly Key[]>([]);
  const { first, end } = follow(drawn, keys, seen.current);
  if (drawn.keys !== keys) setDrawn({ keys, first, end });

  /** How far from the screen rows may not be missing now. */
  const reach = useRef(0);
  const rest = useRef<ReturnType<typeof setTimeout>>(undefined);

  /**
   * Measures the rows, and draws others when some of those within `distance` of the screen are missing. Says whether there
   * were any.
   */
  const drawWithin = useEffectEvent((distance: number, hasScrolled = false): boolean => {
    const list = scroll.element;
    if (!list || !block.current || list.clientHeight === 0) return false; // nothing is laid out now
    const parts = Array.from(block.current.children);
    const [above, below] = [edgesOf(parts.shift()!), edgesOf(parts.pop()!)];
    // Scrolling changes no row, and comes with every frame.
    if (!hasScrolled)
      parts.forEach((row, index) => {
        heights.measure(keys, first + index, edgesOf(row).height);
      });
    const screen = edgesOf(list);
    // Rows on the screen keep their place, whatever is known by now of the height of those above them.
    const isSeen = above.bottom < screen.bottom && below.top > screen.top;
    const top = isSeen ? above.bottom - heights.topOf(keys, first) : above.top;
    const within = (distance: number) =>
      heights.between(keys, screen.top - distance - top, screen.bottom + distance - top);
    const onScreen = within(0);
    seen.current = keys.slice(onScreen.first, onScreen.end);
    const isEnough = contains({ first, end }, within(distance)) && contains(within(away), { first, end });
    const wanted = () => (distance === 0 ? join(onScreen, { first, end }, within(ahead)) : within(ahead));
    const draw = () => setDrawn({ keys, ...wanted() });
    // After a jump the screen would be empty until React comes to it.
    if (hasScrolled && !contains({ first, end }, onScreen)) flushSync(draw);
    else if (!isEnough) draw();
    return !isEnough;
  });
  const waitForRest = useEffectEvent(() => {
    reach.current = 0;
    clearTimeout(rest.current);
    rest.current = setTimeout(() => {
      reach.current = near;
      drawWithin(near);
    }, restMs);
  });
  const placeOf = useEffectEvent((key: Key) => {
    const index = keys.indexOf(key);
    if (index < 0) return undefined;
    if (first <= index && index < end) return edgesOf(block.current!.children[1 + index - first]!).top;
    return edgesOf(block.current!).top + heights.topOf(keys, index);
  });

  useLayoutEffect(() => {
    const rows = scroll.addRows({
      placeOf: (key) => placeOf(key),
      seen: () => seen.current,
      drawWhatIsSeen: () => drawWithin(0),
    });
    return () => rows.dispose();
  }, [scroll]);
  useLayoutEffect(() => {
    if (drawWithin(0)) waitForRest();
    scroll.tell("rowsDrawn");
  });
  useEffect(() => {
    const list = scroll.element!;
    waitForRest();
    const moving = scroll.userScrolls.on(() => {
      reach.current = near;
    });
    const look = () => drawWithin(reach.current, true);
    list.addEventListener("scroll", look, { passive: true });
    const sizes = new ResizeObserver(() => drawWithin(reach.current)); // also of what stands above the rows
    for (const element of [list, ...list.children]) sizes.observe(element);
    return () => {
      clearTimeout(rest.current);
      moving.dispose();
      list.removeEventListener("scroll", look);
      sizes.disconnect();
    };
  }, [scroll]);

  return (
    <div ref={block}>
      <PlaceKeeper scroll={scroll} rows={() => Array.from(block.current!.children).slice(1, -1)} />
      <Space height={heights.topOf(keys, first)} />
      {items.slice(first, end).map((item, index) => (
        <div key={keys[first + index]} className={styles.row}>
          {children(item, first + index)}
        </div>
      ))}
      <Space height={heights.topOf(keys, keys.length) - heights.topOf(keys, end)} />
    </div>
  );
}

/** In whole points: a browser scrolls by no less, and would leave the rows beside their places. */
const Space = ({ height }: { height: number }) => (
  <div className={styles.space} style={{ height: Math.round(height) }} />
);

/**
 * Which rows are drawn after the list has changed: those that were there before, wherever most of what is on the screen
 * stands now, and a single new one behind them, such as a message that comes while one reads the last.
 */
function follow(
  { keys: before, first, end }: RowRange & { keys: readonly Key[] },
  keys: readonly Key[],
  seen: readonly Key[],
): RowRange {
  if (keys === before) return { first, end };
  const left = seen.filter((key) => keys.includes(key));
  const moves = left.map((key) => keys.indexOf(key) - before.indexOf(key)).sort((a, b) => a - b);
  const moved = moves[moves.length >> 1] ?? 0;
  const isJoined = end === before.length && end + moved === keys.length - 1;
  return { first: Math.max(0, first + moved), end: isJoined ? keys.length : Math.max(0, end + moved) };
}

const contains = (outer: RowRange, inner: RowRange) =>
  inner.first === inner.end || (outer.first <= inner.first && inner.end <= outer.end);

/** A row that comes to the screen joins those that are drawn already, as far as they aren't far away. */
function join(seen: RowRange, drawn: RowRange, most: RowRange): RowRange {
  const first = Math.max(drawn.first, most.first);
  const end = Math.min(drawn.end, most.end);
  const isBeside = first < end && first <= seen.end && seen.first <= end;
  return isBeside ? { first: Math.min(first, seen.first), end: Math.max(end, seen.end) } : seen;
}

interface PlaceKeeperProps {
  scroll: ScrollController;
  rows: () => Element[];
}

/**
 * Stands among the rows, and keeps those on the screen in their place; where a list has several, the first comes first. Only
 * a class is told before the page changes.
 */
export class PlaceKeeper extends Component<PlaceKeeperProps> {
  override getSnapshotBeforeUpdate() {
    this.props.scroll.hold(this.props.rows());
    return null;
  }
  override componentDidUpdate() {
    this.props.scroll.restore();
  }
  override render() {
    return null;
  }
}
