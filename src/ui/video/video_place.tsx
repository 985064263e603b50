import { useLayoutEffect, useRef } from "react";
import styles from "./video_place.module.css";

interface MovingPicture {
  element: HTMLElement;
  showIn(place: HTMLElement): void;
}

/** Fills its parent with a picture, which is in one place at a time: the newest view that shows it has it. */
export function VideoPlace({ player }: { player: MovingPicture }) {
  const place = useRef<HTMLDivElement>(null);
  useLayoutEffect(() => {
    const { element } = player;
    const room = place.current!;
    player.showIn(room);
    return () => {
      if (element.parentElement === room) element.remove();
    };
  }, [player]);
  return <div ref={place} className={styles.place} />;
}
