/*
 * The two buttons laid over a launch advert, both of which end it by closing its route. The
 * countdown closes without a result, while the detail button passes the advert's `href` on as the
 * result.
 */
import { useState } from "react";
import { useRoute } from "../../kit/page_stack_view.tsx";
import { steadyNow } from "../../platform/steady_clock.ts";
import { useSecondsUntil } from "../../ui/use_seconds_until.ts";
import styles from "./launch_advert_controls.module.css";
import type { LaunchAdvert } from "./launch_choice.ts";

const usualSeconds = 4;

/** Closes the advert when its time is over, or at a tap. */
export function LaunchSkipCountdown({ advert }: { advert: LaunchAdvert }) {
  const { close } = useRoute();
  // Only plain digits count: "6" gives 6 seconds, whereas "3.5" or "-1" falls back to 4.
  const seconds = /^\d+$/.test(advert.countDown) ? Number(advert.countDown) : usualSeconds;
  // Fixed once, so that a redraw doesn't prolong the advert. Even "0" leaves it up for one second;
  // the cap below then shows 0 rather than 1.
  const [end] = useState(() => steadyNow() + Math.max(1, seconds) * 1_000);
  const left = Math.min(useSecondsUntil(end, close), seconds);
  return (
    <button type="button" className={styles.skip} onClick={() => close()}>
      <span>
        {left}
        <small>s</small>
      </span>
      <i />
      跳过
    </button>
  );
}

/** Leads to what the advert is about. */
export function LaunchDetailButton({ advert }: { advert: LaunchAdvert }) {
  const { close } = useRoute();
  return (
    <button type="button" className={styles.detail} onClick={() => close(advert.href)}>
      {advert.buttonText || "点击跳转至详情页"}
    </button>
  );
}
