/*
 * Shows the sheet on which a user sees the prizes of a lucky bag, the time left and the tasks for
 * taking part, with one button for the next step. The LuckyBag holds all the state: nextTask picks
 * both the text of the button and what a tap does, and each load of the bag redraws the sheet.
 * Following leaves the sheet open, while joining closes it as soon as nothing stands in the way.
 * The rules open in a second sheet with the same background.
 */
import { useEffect } from "react";
import { PopupScheduler } from "../../core/pop_ups/popup_scheduler.ts";
import { RedStreakBadge } from "../../expert/badges/expert_tags.tsx";
import { PlanMatchLine } from "../../expert/plans/cards/plan_block.tsx";
import type { ExpertPlanModel } from "../../expert/plans/models/plan_models.ts";
import { amountOf } from "../../expert/plans/plan_rules.ts";
import { useRoute } from "../../kit/page_stack_view.tsx";
import { useView } from "../../kit/use_controller.tsx";
import { formatDecimal2 } from "../../ui/format/numbers.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import { assetBackground } from "../../ui/images/asset_background.ts";
import { ExpertAvatarImage } from "../../ui/images/logo_images.tsx";
import { showAppGeneralDialog } from "../../ui/overlay/app_overlays.tsx";
import { showLoadingOverlay } from "../../ui/overlay/loading_overlay.tsx";
import { liveTip } from "../live_tips.ts";
import { BagCountdownDigits } from "./bag_countdown_digits.tsx";
import { BagStatus, BagType, type ChatBagModel, prizeKindOf } from "./bag_models.ts";
import { LiveBagCouponPager } from "./live_bag_coupon_pager.tsx";
import styles from "./live_bag_sheet.module.css";
import type { LuckyBag } from "./lucky_bag.ts";

/**
 * showResult looks for this name on top of the stack, to take the sheet away before it shows the
 * result in its place.
 */
export const bagSheetName = "live_bag_sheet";

/** What is in a lucky bag, and how one takes part. */
export const openBagSheet = (luckyBag: LuckyBag) =>
  showAppGeneralDialog(<LiveBagSheet luckyBag={luckyBag} />, { name: bagSheetName, label: "福袋" });

const openBagRules = () => showAppGeneralDialog(<BagRules />, { label: "福袋规则" });

/**
 * Pins the picture to the top at a fixed height, so that it isn't stretched over the whole sheet.
 * The search text must match what assetBackground writes: replace returns the string unchanged
 * when it finds nothing.
 */
const sheetBackground = assetBackground("assets/images/live/live_bag_bg.png").background.replace(
  "center / 100% 100%",
  "top / 100% 227px",
);

const noticeMs = 2_000;

const actionTexts = { wait: "参与成功 等待开奖", follow: "关注主播", join: "一键评论" };

function LiveBagSheet({ luckyBag }: { luckyBag: LuckyBag }) {
  const route = useRoute();
  // Only for the redraw: nextTask and followsHost read isFollowed from the live controller, so the
  // sheet has to hear of its changes as well as those of the bag.
  useView(luckyBag.live);
  const { bag, drawnAt, nextTask, actions } = useView(luckyBag);
  // No other question while the time runs out.
  useEffect(() => {
    const blocking = PopupScheduler.block();
    // Runs when the sheet goes, however it was closed; without it the block would outlast the
    // sheet.
    return () => blocking.dispose();
  }, []);
  const isSpeedBag = bag?.bagType === BagType.speed;
  // A bag that hasn't been loaded doesn't count as over. Both drawn and finished do, and then the
  // button is disabled, whatever the next task is.
  const isOver = bag !== null && bag.status !== BagStatus.open;
  // join gets route.close as its callback and calls it after the checks for login and mute but
  // before it sends the comment, so a muted user keeps the sheet. Who has joined already gets just
  // the notice, after the sheet has closed.
  const act = () => {
    if (nextTask === "follow") return luckyBag.followHost();
    if (nextTask === "join") return luckyBag.join(route.close);
    route.close();
    showJoinedNotice();
  };
  return (
    <div className={styles.sheet} style={{ background: `${sheetBackground}, var(--background)` }}>
      <header className={styles.head}>
        <AppImage
          src={`assets/images/live/live_bag_word${isSpeedBag ? "_speed" : ""}.png`}
          width={isSpeedBag ? 119 : 140}
          height={18}
          alt={isSpeedBag ? "拼手速福袋" : "好运福袋"}
        />
        <button type="button" className={styles.rules_button} aria-label="福袋规则" onClick={openBagRules}>
          <AppImage src="assets/images/live/live_bag_warning.png" width={16} />
        </button>
      </header>
      <p className={styles.countdown}>
        <BagCountdownDigits until={drawnAt} />
        后开奖
      </p>
      {bag && <Prizes bag={bag} />}
      <Tasks bag={bag} followsHost={luckyBag.followsHost} />
      <button type="button" className={styles.action} disabled={isOver || actions.isRunning} onClick={act}>
        {isOver ? "活动已结束" : actionTexts[nextTask]}
      </button>
      <p className={styles.note}>
        {liveTip(
          "bag_bottom",
          "若多次参与福袋，同一奖品最多只能领取一次！\n 请勿离开直播间，否则将失去抽奖资格！",
        )}
      </p>
    </div>
  );
}

function showJoinedNotice(): void {
  const notice = showLoadingOverlay({
    status: "已参与福袋活动，请勿离开直播间",
    indicator: <AppImage src="assets/images/common/check/predicted_state_yes_white.png" width={40} />,
  });
  // The timer belongs to no component, since the sheet is already closing when the notice appears.
  setTimeout(() => notice.dispose(), noticeMs);
}

function Prizes({ bag }: { bag: ChatBagModel }) {
  if (prizeKindOf(bag) === "coupon") {
    // Prizes without a coupon drop out here, as an empty array adds nothing in flatMap. If none is
    // left, nothing is drawn.
    const coupons = bag.prizeList.flatMap(({ coupon }) => coupon ?? []);
    return coupons.length > 0 && <LiveBagCouponPager coupons={coupons} />;
  }
  // Only the first prize with a plan is shown, even if the list holds several.
  const plan = bag.prizeList.find((prize) => prize.plan)?.plan;
  return prizeKindOf(bag) === "plan" && plan && <PlanPrize plan={plan} />;
}

const PlanPrize = ({ plan }: { plan: ExpertPlanModel }) => (
  <div className={styles.card}>
    <p className={styles.plan_title}>{plan.planTitle}</p>
    {plan.matchBries.map((match, index) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: a plan may name a match twice
      <PlanMatchLine key={index} match={match} />
    ))}
    <p className={styles.expert}>
      <ExpertAvatarImage src={plan.expertLogo} diameter={18} />
      <span className={styles.expert_name}>{plan.expertName}</span>
      {plan.tagList.map((tag) => (
        <RedStreakBadge key={tag} text={tag} />
      ))}
      <span className={styles.worth}>
        <b>免费 </b>价值{formatDecimal2(amountOf(plan.price))}钻
      </span>
    </p>
  </div>
);

/**
 * The two numbers appear only when the server's own flag for each is 1; with prizeNum 5 and
 * joinNum 80 and both flags set, the line reads 共5份 80人参与. The comment counts as done once the bag
 * says the user has joined, because join sends the comment and takes part in one go.
 */
function Tasks({ bag, followsHost }: { bag: ChatBagModel | null; followsHost: boolean }) {
  const prizes = bag?.prizeNumShow === 1 ? `共${bag.prizeNum}份` : "";
  const viewers = bag?.joinNumShow === 1 ? ` ${bag.joinNum}人参与` : "";
  return (
    <div className={styles.card}>
      <p className={styles.tasks}>
        <b>参与任务</b>
        {prizes + viewers}
      </p>
      {bag?.needFocus !== 0 && <Task text="关注主播" isDone={followsHost} />}
      {bag && bag.needMsg !== "" && <Task text={`发送评论: ${bag.needMsg}`} isDone={bag.join === 1} />}
    </div>
  );
}

const Task = ({ text, isDone }: { text: string; isDone: boolean }) => (
  <p className={styles.task}>
    <span>{text}</span>
    <span data-done={isDone}>{isDone ? "已达成" : "未达成"}</span>
  </p>
);

const BagRules = () => (
  <div className={styles.sheet} style={{ background: `${sheetBackground}, var(--background)` }}>
    <div className={styles.rules}>
      <h2>{liveTip("rule_title", "福袋规则")}</h2>
      <p>{liveTip("rule", "")}</p>
    </div>
  </div>
);
