/*
 * Draws a match's picks as blocks, in the order of `playTypes`. Each block is either replaced by a
 * locked notice or has its options put in order, stripped of picks the user may not see, and
 * handed on cell by cell. The line, the corner mark and the access rule come from the helpers in
 * `play_types.ts`; nothing is kept between renders.
 */
import { AppImage } from "../../../ui/images/app_image.tsx";
import type {
  ExpertPlanModel,
  PlanPickModel,
  PlayOptionModel,
  PlayTypeOddsModel,
} from "../models/plan_models.ts";
import styles from "./play_blocks.module.css";
import {
  blocksOf,
  isOpenTo,
  lineText,
  orderedOptions,
  type PlayType,
  pickMark,
  playTypes,
  unknownLine,
} from "./play_types.ts";

/** What could be picked, what the expert has picked, and what came true. */
export const PlayBlocks = ({ plan, pick }: { plan: ExpertPlanModel; pick: PlanPickModel }) =>
  playTypes.flatMap((type) =>
    blocksOf(pick, type).map((block, index) => (
      // biome-ignore lint/suspicious/noArrayIndexKey: blocks of one way to play have nothing else to tell them apart
      <PlayBlock key={`${type.key}_${index}`} plan={plan} type={type} block={block} />
    )),
  );

interface PlayBlockProps {
  plan: ExpertPlanModel;
  type: PlayType;
  block: PlayTypeOddsModel;
}

function PlayBlock({ plan, type, block }: PlayBlockProps) {
  const { key, layout, label, columns } = type;
  // Decided before `planStatus` and the block's status are looked at, so while `isCanPay` is 1 an
  // unbought row stays locked whatever they say.
  if (layout === "row" && plan.isCanPay === 1 && !plan.buy) {
    return (
      <span className={styles.locked}>
        <AppImage src="assets/images/plan/plan_lock.png" width={14} />
        解锁后查看（{label}）选项
      </span>
    );
  }
  // Ids missing from the block are skipped: "s p f" over a list of s and f gives two options,
  // hence two columns where the type sets none.
  const given = orderedOptions(block, type.order);
  // Until he has the plan or it is over, a reply should hold no picks, but it may.
  const showsPicks = !!plan.planStatus || isOpenTo(plan, block);
  // Clearing `s` and `r` on copies removes highlight, mark and tick together and leaves the
  // received block as it was.
  const options = showsPicks ? given : given.map((option) => ({ ...option, s: 0, r: 0 }));
  // `spf` is a grid but still gets a line: "0" when open, "?" when not.
  const line = layout === "line" || key === "spf" ? lineText(type, block, plan) : null;
  return (
    <span className={styles.block}>
      {(line !== null || layout === "row") && (
        <span className={styles.line}>
          {label && <strong>{label}</strong>}
          {line !== null && <span data-unknown={line === unknownLine}>{line}</span>}
        </span>
      )}
      <span
        className={styles.options}
        data-narrow={layout === "row"}
        style={{ gridTemplateColumns: `repeat(${columns ?? options.length}, minmax(0, 1fr))` }}
      >
        {options.map((option) => (
          <OptionCell key={option.i} option={option} mark={pickMark(option, options)} />
        ))}
      </span>
    </span>
  );
}

function OptionCell({ option, mark }: { option: PlayOptionModel; mark: string }) {
  const isPicked = option.s > 0;
  // Independent of the pick: an outcome that came true without being picked gets the red tick, a
  // picked one the white.
  const isRight = option.r === 1;
  return (
    <span className={styles.option} data-picked={isPicked} data-right={isRight}>
      {mark !== "" && <span className={styles.mark}>{mark}</span>}
      {isRight && (
        <span className={styles.tick}>
          <AppImage
            src={`assets/images/common/check/predicted_state_yes_${isPicked ? "white" : "red"}.png`}
            width={12}
            height={10}
          />
        </span>
      )}
      <strong>{option.n}</strong>
      {option.o !== "" && <span>{option.o}</span>}
    </span>
  );
}
