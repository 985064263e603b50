import { type PointerEvent, type ReactNode, useRef } from "react";
import styles from "./image_preview.module.css";

interface Place {
  scale: number;
  x: number;
  y: number;
}

const leastScale = 0.5;
const longPressMs = 500;
const clickDelayMs = 50;
/** A finger that lies still moves a little all the same. In points. */
const slop = 8;

interface ZoomableProps {
  /** The picture, which has a size of its own and lies in the middle. */
  children: ReactNode;
  onTap: () => void;
  onLongPress?: () => void;
}

/** Two fingers zoom what is inside, one moves it. */
export function Zoomable({ children, onTap, onLongPress }: ZoomableProps) {
  const box = useRef<HTMLDivElement>(null);
  const fingers = useRef(new Map<number, { x: number; y: number }>());
  const place = useRef<Place>({ scale: 1, x: 0, y: 0 });
  const press = useRef({ moved: 0, since: 0 });

  const draw = ({ scale, x, y }: Place) => {
    const room = { x: box.current!.clientWidth, y: box.current!.clientHeight };
    const reach = Math.max(0, scale - 1) / 2;
    const keepIn = (value: number, size: number) => Math.min(size * reach, Math.max(-size * reach, value));
    place.current = { scale, x: keepIn(x, room.x), y: keepIn(y, room.y) };
    const content = box.current!.firstElementChild as HTMLElement;
    content.style.transform = `translate(${place.current.x}px, ${place.current.y}px) scale(${scale})`;
  };

  const begin = (event: PointerEvent) => {
    fingers.current.set(event.pointerId, { x: event.clientX, y: event.clientY });
    press.current = { moved: fingers.current.size > 1 ? slop + 1 : 0, since: event.timeStamp };
  };
  const pressLong = () => {
    if (press.current.moved > slop) return;
    press.current.moved = slop + 1; // no tap any more
    onLongPress?.();
  };
  const move = (event: PointerEvent) => {
    const before = fingers.current.get(event.pointerId);
    if (!before) return;
    const now = { x: event.clientX, y: event.clientY };
    const other = [...fingers.current].find(([id]) => id !== event.pointerId)?.[1];
    fingers.current.set(event.pointerId, now);
    press.current.moved += Math.hypot(now.x - before.x, now.y - before.y);
    const { scale, x, y } = place.current;
    if (other) {
      const growth = distance(now, other) / Math.max(1, distance(before, other));
      draw({ scale: Math.min(mostScale(box.current!), Math.max(leastScale, scale * growth)), x, y });
    } else if (press.current.moved > slop) draw({ scale, x: x + now.x - before.x, y: y + now.y - before.y });
  };
  const end = (event: PointerEvent) => {
    fingers.current.delete(event.pointerId);
    const isLong = event.type === "pointerup" && event.timeStamp - press.current.since >= longPressMs;
    // The browser's click comes first: it would hit, and close, what opens now.
    if (isLong && press.current.moved <= slop) setTimeout(pressLong, clickDelayMs);
  };
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: whoever uses a keyboard has the buttons beside it
    // biome-ignore lint/a11y/noStaticElementInteractions: it is a picture
    <div
      ref={box}
      className={styles.zoomable}
      onPointerDown={begin}
      onPointerMove={move}
      onPointerUp={end}
      onPointerCancel={end}
      onContextMenu={(event) => {
        event.preventDefault(); // the browser's own menu, which would end the press
        pressLong();
      }}
      onClick={(event) => {
        const isLong = event.timeStamp - press.current.since >= longPressMs;
        if (!isLong && press.current.moved <= slop) onTap();
      }}
    >
      {children}
    </div>
  );
}

const distance = (a: { x: number; y: number }, b: { x: number; y: number }) =>
  Math.hypot(a.x - b.x, a.y - b.y);

/** Three times as large as fills the screen; at 1 the whole picture is seen. */
function mostScale(box: HTMLElement): number {
  const image = box.querySelector("img");
  if (!image?.naturalWidth || !image.naturalHeight) return 3;
  const [across, down] = [box.clientWidth / image.naturalWidth, box.clientHeight / image.naturalHeight];
  return (3 * Math.max(across, down)) / Math.min(across, down);
}
