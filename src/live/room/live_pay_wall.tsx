/*
 * Draws what lies over a live room that has to be paid for: a card with the room's price and a buy
 * button, and beside it either the free trial's countdown or a payment label. `LivePayWallView`
 * decides which of these show, from the lock, the trial and how the phone is held. The parts keep
 * no state of their own and read the room through `live`, so a phase change there is what moves
 * them on. Buying is handed back to the controller through `confirmRoomPurchase`.
 */
import { useDiamondUnit } from "../../pay/diamond_unit.ts";
import { playTime } from "../../ui/format/clock_digits.ts";
import { formatDecimal2 } from "../../ui/format/numbers.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import { LivingIcon } from "../../ui/images/living_icon.tsx";
import { ExpertAvatarImage } from "../../ui/images/logo_images.tsx";
import { useSecondsUntil } from "../../ui/use_seconds_until.ts";
import type { LivePageController } from "./live_page_controller.ts";
import styles from "./live_pay_wall.module.css";
import type { LiveRoom } from "./live_room.ts";
import { hasTrial, payText, usePaidRoomLocked } from "./paid_access.ts";
import { useRoomScreen } from "./room_screen.ts";

/** Covers what has to be paid for. During a free trial the picture stays clear. */
export function LivePayWallView({ live }: { live: LivePageController }) {
  const isLocked = usePaidRoomLocked(live);
  const { isLying } = useRoomScreen();
  // Stands below both hooks, since React needs the same hooks to run in every render, locked or
  // not.
  if (!isLocked) return null;
  const isTrial = hasTrial(live.room);
  // A trial in a landscape picture on a phone lying on its side leaves out the card, so just the
  // countdown lies over the picture. Without a trial the card stays in that position too, together
  // with `payText`.
  const isAllPicture = isLying && live.room.isLandscape;
  return (
    <>
      {!(isTrial && isAllPicture) && (
        <div className={styles.wall} data-trial={isTrial}>
          <PurchaseCard live={live} />
        </div>
      )}
      {isTrial && <FreeTime room={live.room} />}
      {!isTrial && <p className={styles.label}>{payText}</p>}
    </>
  );
}

/** It runs once the host is there. */
function FreeTime({ room: { detail, hasBegun, trialEnd } }: { room: LiveRoom }) {
  const secondsLeft = useSecondsUntil(trialEnd);
  // While the room is "waiting" the trial isn't used up: the server's `freeRemainSecond` stands
  // still on screen. After that the countdown to `trialEnd` takes over.
  const seconds = hasBegun ? secondsLeft : detail.freeRemainSecond;
  // Less than a second shows nothing, which also covers a trial for which the server gave no time.
  if (seconds < 1) return null;
  return (
    <p className={styles.free_time}>
      免费试看{detail.freeMinute}分钟 {playTime(seconds)}
    </p>
  );
}

function PurchaseCard({ live }: { live: LivePageController }) {
  const unit = useDiamondUnit();
  const { title, expertName, expertLogo, price } = live.detail;
  // Any phase but "waiting" is shown as live.
  const isWaiting = live.room.phase === "waiting";
  return (
    <section className={styles.card} aria-label="付费直播间">
      <div className={styles.room}>
        <ExpertAvatarImage src={live.expert.data?.userLogo ?? expertLogo} diameter={88} />
        <div className={styles.texts}>
          <span className={styles.title}>{title}</span>
          <span className={styles.state}>
            <span className={styles.host}>@{expertName}</span>
            <i className={styles.divider} />
            {isWaiting ? (
              <AppImage src="assets/images/live/live_play_small.png" width={12} />
            ) : (
              <LivingIcon src="assets/images/live/grey_live_gif.gif" width={8} />
            )}
            {isWaiting ? "待直播" : "直播中"}
          </span>
          <span className={styles.price}>
            {formatDecimal2(price)}
            <small>{unit}</small>
          </span>
        </div>
      </div>
      <button type="button" className={styles.buy} onClick={() => live.confirmRoomPurchase()}>
        购买
      </button>
    </section>
  );
}
