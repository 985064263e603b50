/*
 * Shows a card with the outcome of a lucky bag and, on a tap, claims the prize and opens it. The
 * texts depend on the bag's type, its status and whether the user won. The tap first closes the
 * card, then goes through takePrize, which claims through the LuckyBag if the prize is still
 * waiting, and on to openPrize, which picks the page. The card follows the bag through useView, so
 * a later load can change its texts while it is open.
 */
import { couponUnit } from "../../account/coupons/coupon_models.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { openCouponTarget } from "../../expert/coupon_target.ts";
import { useRoute } from "../../kit/page_stack_view.tsx";
import { useView } from "../../kit/use_controller.tsx";
import { openPlan } from "../../pages/plan_pages.ts";
import { assetBackground } from "../../ui/images/asset_background.ts";
import { showAppDialog } from "../../ui/overlay/app_overlays.tsx";
import { useDialogTitleId } from "../../ui/overlay/overlay.tsx";
import { useLandscape } from "../../ui/use_landscape.ts";
import { openGoodsCart } from "../goods/live_goods_cart_panel.tsx";
import { BagCountdownDigits } from "./bag_countdown_digits.tsx";
import {
  BagStatus,
  BagType,
  type ChatBagModel,
  isPrizeWaiting,
  prizeKindOf,
  wonPrize,
} from "./bag_models.ts";
import styles from "./live_bag_result_dialog.module.css";
import type { LuckyBag } from "./lucky_bag.ts";

/** How a lucky bag went for this user. A tap takes what was won and opens it. */
export const openBagResult = (luckyBag: LuckyBag, turnUpright: () => Promise<void>) =>
  showAppDialog(<LiveBagResultDialog luckyBag={luckyBag} turnUpright={turnUpright} />, {
    standsAlone: true, // a prize outlives the sheet below it
  });

interface LiveBagResultDialogProps {
  luckyBag: LuckyBag;
  /** For the page of what was won. */
  turnUpright: () => Promise<void>;
}

function LiveBagResultDialog({ luckyBag, turnUpright }: LiveBagResultDialogProps) {
  const route = useRoute();
  const titleId = useDialogTitleId();
  const { bag, drawnAt } = useView(luckyBag);
  const isLying = useLandscape();
  // This return has to stay below the hooks, which must run in the same order on each render.
  if (!bag || bag.prized > 1) return null;
  const { title, body, button } = resultTexts(bag);
  // Only a plan won in a speed bag gets the running digits; a coupon won before the draw shows its
  // own worth without them.
  const isWaiting = isWonBeforeDraw(bag) && prizeKindOf(bag) === "plan";
  // The card closes before takePrize marks the place, so that its own closing doesn't come after
  // the mark.
  const act = () => {
    route.close();
    void takePrize(luckyBag, turnUpright);
  };
  return (
    <button
      type="button"
      className={styles.card}
      data-lying={isLying}
      style={assetBackground(
        `assets/images/live/live_bag_dialog_${bag.prized === 1 ? "prize" : "black"}.png`,
      )}
      onClick={act}
    >
      <span id={titleId} className={styles.title}>
        {title}
      </span>
      <span className={styles.body}>
        <Prize bag={bag} text={body} />
        {isWaiting && <BagCountdownDigits until={drawnAt} />}
      </span>
      <span className={styles.button} style={assetBackground("assets/images/live/button_orange.png")}>
        {button}
      </span>
    </button>
  );
}

/** Of a speed bag one knows at once, and gets the prize at the draw. */
const isWonBeforeDraw = ({ bagType, status, prized }: ChatBagModel): boolean =>
  bagType === BagType.speed && status === BagStatus.open && prized === 1;

/**
 * The first case that fits wins, so the order matters. A speed bag that is open and won waits for
 * the draw; once drawn it gets its own texts, with the same button for a coupon as for a plan. The
 * kind of prize decides the button only in the last case.
 */
export function resultTexts(bag: ChatBagModel): { title: string; body: string; button: string } {
  const isSpeedBag = bag.bagType === BagType.speed;
  const button = prizeKindOf(bag) === "coupon" ? "领取并使用" : "领取并查看";
  if (bag.prized !== 1)
    return { title: isSpeedBag ? "奖品已领完" : "活动已结束", body: "感谢参与", button: "关闭" };
  if (isWonBeforeDraw(bag))
    return { title: "恭喜您抽中福袋", body: "倒计时结束后可领取奖品", button: "等待开奖" };
  if (isSpeedBag && bag.status === BagStatus.drawn)
    return { title: "已开奖", body: "领取后可在我的订单中查看奖品", button: "领取并查看" };
  return { title: "恭喜您抽中福袋", body: "您可以在我的订单中查看奖品", button };
}

/**
 * Without a won coupon the plain text stands in, except for a prize of unknown kind, which shows
 * nothing.
 */
function Prize({ bag, text }: { bag: ChatBagModel; text: string }) {
  const coupon = bag.prized === 1 && prizeKindOf(bag) === "coupon" ? wonPrize(bag)?.coupon : null;
  if (!coupon) return prizeKindOf(bag) !== "unknown" && text;
  return (
    <span className={styles.coupon}>
      <b>{coupon.p1}</b>
      {couponUnit(coupon.type)}
      <span>满{coupon.p2}可用</span>
    </span>
  );
}

/** What is taken only now opens a little later, unless the user has gone on. */
async function takePrize(luckyBag: LuckyBag, turnUpright: () => Promise<void>): Promise<void> {
  const { bag } = luckyBag;
  // For a bag that was lost or isn't drawn yet, the tap has done its work by closing the card.
  if (bag?.prized !== 1 || bag.status < BagStatus.drawn) return;
  // Marked before the claim, because the claim waits for the server and then a while longer, and
  // the user may have moved on by then.
  const isStillHere = AppRouter.markPlaceForPage();
  const open = async () => {
    if (!isStillHere()) return;
    await turnUpright();
    openPrize(luckyBag);
  };
  // receive calls open only when the claim went through; a prize taken earlier opens at once.
  if (isPrizeWaiting(bag)) await luckyBag.receive(open);
  else await open();
}

function openPrize({ bag, live }: LuckyBag): void {
  const prize = bag && wonPrize(bag);
  // A plan goes before a coupon. A coupon for which openCouponTarget reports no success leads to
  // the goods of the room.
  if (prize?.plan?.planId) void openPlan(prize.plan);
  else if (prize?.coupon && !openCouponTarget(prize.coupon)) openGoodsCart(live);
}
