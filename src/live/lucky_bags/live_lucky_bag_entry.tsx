import { useEffect, useRef } from "react";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { isLiveRoomPath } from "../../core/navigation/live_room_path.ts";
import { showToastMessage } from "../../kit/toast.ts";
import { Unasked } from "../../kit/unasked.ts";
import { useView } from "../../kit/use_controller.tsx";
import { AppImage } from "../../ui/images/app_image.tsx";
import { showLoadingWhile } from "../../ui/overlay/loading_overlay.tsx";
import { useSecondsUntil } from "../../ui/use_seconds_until.ts";
import type { LivePageController } from "../room/live_page_controller.ts";
import { useRoomScreen } from "../room/room_screen.ts";
import { minutesAndSeconds } from "./bag_countdown_digits.tsx";
import { BagStatus, BagType, isPrizeWaiting, prizeKindOf } from "./bag_models.ts";
import { openBagResult } from "./live_bag_result_dialog.tsx";
import { bagSheetName, openBagSheet } from "./live_bag_sheet.tsx";
import styles from "./live_lucky_bag_entry.module.css";
import type { LuckyBag } from "./lucky_bag.ts";

/** Tells the user how a lucky bag went for him, during the broadcast and after it. */
export function useBagResults({ bags }: LivePageController, turnUpright: () => Promise<void>): void {
  useEffect(() => {
    // Not `Unasked`, however the bag was loaded: another room that opens would cover it, and this one take the prize along.
    const results = bags.results.on(Unasked.keep((luckyBag) => showResult(luckyBag, turnUpright)));
    return () => results.dispose();
  }, [bags, turnUpright]);
}

/** The lucky bags of the room. Of a broadcast that is over only those that aren't over for the user. */
export function LiveLuckyBags({ live }: { live: LivePageController }) {
  const { shown, awaited } = useView(live.bags);
  const bags = live.room.isOver ? awaited : shown;
  if (bags.length === 0) return null;
  return (
    <div className={styles.bags}>
      {bags.map((luckyBag) => (
        <LiveLuckyBagEntry key={luckyBag.id} luckyBag={luckyBag} />
      ))}
    </div>
  );
}

/** How long until the draw, then how it went. */
function LiveLuckyBagEntry({ luckyBag }: { luckyBag: LuckyBag }) {
  const { turnUpright } = useRoomScreen();
  const icon = useRef<HTMLSpanElement>(null);
  useEffect(() => {
    if (luckyBag.isNew) drawTheEye(icon.current);
    luckyBag.isNew = false;
  });
  const { bag, drawnAt } = luckyBag;
  if (!bag) return null;
  return (
    <button type="button" className={styles.entry} onClick={() => openBagPanel(luckyBag, turnUpright)}>
      <span ref={icon} className={styles.icon} data-waiting={isPrizeWaiting(bag)}>
        <AppImage
          src={`assets/images/live/live_${bag.bagType === BagType.speed ? "speed" : "luck"}_bag.png`}
          width={50}
          alt="福袋"
        />
      </span>
      <span className={styles.label}>
        {bag.status === BagStatus.open ? (
          <TimeLeft until={drawnAt} />
        ) : bag.prized === 1 ? (
          "中奖啦"
        ) : (
          "已开奖"
        )}
      </span>
    </button>
  );
}

const TimeLeft = ({ until }: { until: number }) => minutesAndSeconds(useSecondsUntil(until)).join(":");

/** Which of the two opens, the bag decides as it is now. */
async function openBagPanel(luckyBag: LuckyBag, turnUpright: () => Promise<void>): Promise<void> {
  const isStillHere = AppRouter.markPlace();
  await showLoadingWhile(luckyBag.load());
  const { bag } = luckyBag;
  if (!bag || !isStillHere()) return;
  const isWaiting = bag.bagType === BagType.speed && bag.join === 1;
  if (bag.status >= BagStatus.drawn || isWaiting) {
    luckyBag.noteTold();
    void openBagResult(luckyBag, turnUpright);
  } else if (prizeKindOf(bag) === "unknown") showToastMessage("暂不支持的福袋类型，请升级app版本后参与");
  else {
    await turnUpright();
    void openBagSheet(luckyBag);
  }
}

/** Only over the room itself, or in place of the bag's own sheet. */
function showResult(luckyBag: LuckyBag, turnUpright: () => Promise<void>): void {
  const { stack } = AppRouter;
  if (stack.top?.name === bagSheetName) stack.pop();
  if (!isLiveRoomPath(stack.top?.name ?? "")) return;
  luckyBag.noteTold();
  void openBagResult(luckyBag, turnUpright);
}

/** It grows, swings twice and shrinks again. */
function drawTheEye(icon: HTMLElement | null): void {
  const swing = [0, -0.2, 0.25, -0.1, 0, 0, 0, 0].map((angle) => ({ rotate: `${angle}rad` }));
  icon?.animate(
    [{ scale: 1 }, { scale: 1.4, offset: 0.14 }, { scale: 1.4, offset: 0.77 }, { scale: 1 }],
    2_200,
  );
  icon?.animate(swing, { delay: 300, duration: 700, iterations: 2 });
}
