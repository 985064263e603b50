/*
 * Shows the gift button and animates it when a giftJumpAnimation message is heard in the room.
 * Requests that come during a run are merged into one further run, so they neither restart the
 * movement nor pile up.
 */
import { useEffect, useRef } from "react";
import { AppImage } from "../../ui/images/app_image.tsx";
import type { LivePageController } from "../room/live_page_controller.ts";
import { SeverChatMessageType } from "../room/room_message.ts";
import styles from "./live_gift_button.module.css";

/**
 * In a run of 2500 ms the button has grown by 350 ms, stays large until 1775 ms and is back at
 * 1975 ms.
 */
const grow = [
  { scale: 1, easing: "ease-out" },
  { scale: 1.3, offset: 0.14 },
  { scale: 1.3, offset: 0.71, easing: "ease-in" },
  { scale: 1, offset: 0.79 },
  { scale: 1 },
];
/**
 * Offsets count in seventeenths: the shake lies between 5/17 and 9/17, about 735 to 1324 ms, while
 * the button is large.
 */
const shake = [0, 0, 0.2, -0.2, 0.1, 0, 0].map((angle, step) => ({
  rotate: `${angle}rad`,
  offset: [0, 5, 6, 7, 8, 9, 17][step]! / 17,
}));
const run = { duration: 2_500, iterations: 2 };

/** Leads to the gifts, and stirs when the host asks for some. */
export function LiveGiftButton({ live, onTap }: { live: LivePageController; onTap: () => void }) {
  const button = useRef<HTMLButtonElement>(null);
  useEffect(() => {
    let stirring: Animation | undefined;
    let isAskedAgain = false;
    const stir = () => {
      isAskedAgain = false;
      button.current?.animate(shake, run);
      // Scale and rotate are separate properties, so both animations can run at once. They share
      // their timing, so the end of this one stands for both.
      stirring = button.current?.animate(grow, run);
      if (stirring)
        stirring.onfinish = () => {
          stirring = undefined;
          if (isAskedAgain) stir();
        };
    };
    const listening = live.room.heard.on(({ type }) => {
      if (type !== SeverChatMessageType.giftJumpAnimation) return;
      if (stirring) isAskedAgain = true;
      else stir();
    });
    return () => listening.dispose();
  }, [live]);
  return (
    <button ref={button} type="button" className={styles.button} aria-label="礼物" onClick={onTap}>
      <AppImage src="assets/images/live/live_gift_icon.png" width={38} />
    </button>
  );
}
