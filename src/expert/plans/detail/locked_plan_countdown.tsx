import { type ClockDigits, clockDigits } from "../../../ui/format/clock_digits.ts";
import { AppImage } from "../../../ui/images/app_image.tsx";
import { DigitBox } from "../../../ui/text/digit_box.tsx";
import { useSecondsUntil } from "../../../ui/use_seconds_until.ts";
import type { ExpertPlanModel } from "../models/plan_models.ts";
import styles from "./locked_plan_countdown.module.css";

interface PlanDetailSectionProps {
  plan: ExpertPlanModel;
  /** By `steadyNow`. */
  startTime: number;
  /** The match begins now. */
  onStart: () => void;
}

/** In place of what hasn't been bought: for how long one can still be early, and whether it can be bought at all. */
export function PlanDetailSection({ plan, startTime, onStart }: PlanDetailSectionProps) {
  const [hours, minutes, seconds] = formatCountdownDigits(useSecondsUntil(startTime, onStart));
  const isOnSale = plan.isCanPay === 1;
  const isOver = !isOnSale && plan.matchBries.length > 1;
  return (
    <section className={styles.section}>
      <span>{isOver ? "比赛已结束" : "距比赛开始"}</span>
      <div className={styles.digits} role="timer">
        <DigitBox>{hours}</DigitBox>:<DigitBox>{minutes}</DigitBox>:<DigitBox>{seconds}</DigitBox>
      </div>
      <span className={styles.note}>
        <AppImage src="assets/images/plan/expert_plan_lock.png" width={12} />
        {isOnSale ? "付费后可查看详细分析" : "本方案不可购买"}
      </span>
    </section>
  );
}

/** "99", "60" and "60" stand for 99 hours and more. */
export const formatCountdownDigits = (left: number): ClockDigits =>
  left >= 99 * 3600 ? ["99", "60", "60"] : clockDigits(left);
