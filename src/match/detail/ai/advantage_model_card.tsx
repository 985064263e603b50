/*
 * Draws the card of the advantage model: a warning level in stars for everybody, and the options
 * with the model's suggestion once the module is open. The controller decides which of the two
 * panels appears and receives the taps. An open panel is one large button to the detail page,
 * while a locked one has a smaller button that leads to payment.
 */
import type { AiModuleModel, ModelOptionModel } from "../../../expert/plans/models/ai_models.ts";
import { AppImage } from "../../../ui/images/app_image.tsx";
import styles from "./advantage_model_card.module.css";
import cardStyles from "./ai_card.module.css";
import { AiCard } from "./ai_card.tsx";
import type { MatchAiController } from "./match_ai_controller.ts";
import { outcomeColours } from "./outcomes.ts";

interface MatchAdvantageModelCardProps {
  module: AiModuleModel;
  ai: MatchAiController;
}

/** How likely a surprise is; for who has bought it also what the model recommends. */
export const MatchAdvantageModelCard = ({ module, ai }: MatchAdvantageModelCardProps) => (
  <AiCard
    title={ai.advantageModelName}
    note={module.view?.hitStatText}
    onMore={() => ai.openAdvantageModelMore()}
  >
    {ai.isAdvantageModuleOpen ? (
      <button type="button" className={cardStyles.panel} onClick={() => ai.openAdvantageModelDetail()}>
        <OpenBody module={module} />
      </button>
    ) : (
      <div className={cardStyles.panel}>
        <WarningLevel level={module.view?.level ?? 0} />
        <button type="button" className={styles.unlock} onClick={() => ai.openAdvantageModelPay()}>
          <AppImage src="assets/images/common/lock_red.png" width={16} />
          {module.typeOrderButton || "立即解锁"}
        </button>
      </div>
    )}
  </AiCard>
);

/**
 * Drawn only while isAdvantageModuleOpen holds, which needs a view whose isOpen is 1. The
 * assertion on module.view rests on that, and on the tab passing the controller's own
 * advantageModule.
 */
function OpenBody({ module }: { module: AiModuleModel }) {
  const { level, ysplOptions, ysplSuggest } = module.view!;
  return (
    <>
      <WarningLevel level={level} />
      <span className={styles.options}>
        {ysplOptions.map((option) => (
          <Option key={option.name} option={option} />
        ))}
      </span>
      <span className={styles.suggestion}>
        {ysplSuggest !== "" && (
          <span>
            推荐选项：<b>{ysplSuggest}</b>
          </span>
        )}
        <span className={styles.details}>
          详情
          <AppImage src="assets/images/common/arrow/arrow_right.png" width={16} />
        </span>
      </span>
    </>
  );
}

/**
 * Both the number of stars drawn and the highest number read out.
 */
const mostStars = 5;

/**
 * A level of 0, also used when there is no view, leaves the caption without stars. Level 3 lights
 * the stars at 0, 1 and 2; level 7 lights all five, and the label is capped so that it says 5 as
 * well.
 */
const WarningLevel = ({ level }: { level: number }) => (
  <span className={styles.level}>
    预警等级
    {level > 0 && (
      <span role="img" aria-label={`${Math.min(level, mostStars)}星`} className={styles.stars}>
        {Array.from({ length: mostStars }, (_, index) => (
          // biome-ignore lint/suspicious/noArrayIndexKey: a star is known by its place
          <svg key={index} width="14" height="14" viewBox="0 0 14 14" data-lit={index < level} aria-hidden>
            <path d="m7 1 1.8 3.9 4.2.5-3.1 2.9.8 4.2L7 10.4l-3.7 2.1.8-4.2L1 5.4l4.2-.5z" />
          </svg>
        ))}
      </span>
    )}
  </span>
);

/**
 * The end of the picture's name for each trend. Other values, such as 0, find nothing here and so
 * get no arrow.
 */
const arrows: Record<number, string> = { 1: "up", [-1]: "down" };

/**
 * An isHit of 1 adds the check mark, whether or not the option was suggested; 2 only changes the
 * look of the badge, so a miss shows nothing on an option without one. The percentage is green for
 * a falling trend and red otherwise, also when the trend is 0 and has no arrow.
 */
function Option({ option: { name, percent, trend, isSuggest, isHit } }: { option: ModelOptionModel }) {
  return (
    <span className={styles.option}>
      {isSuggest === 1 && (
        <span className={styles.badge} data-missed={isHit === 2}>
          荐
        </span>
      )}
      <span>{name}</span>
      <span
        className={styles.percent}
        style={{ color: trend < 0 ? outcomeColours.green : outcomeColours.red }}
      >
        {percent}
        {arrows[trend] && (
          <AppImage src={`assets/images/match/common/match_ai_arrow_${arrows[trend]}.png`} width={10} />
        )}
      </span>
      {isHit === 1 && (
        <AppImage
          className={styles.hit}
          src="assets/images/match/common/match_ai_check.png"
          width={14}
          alt="命中"
        />
      )}
    </span>
  );
}
