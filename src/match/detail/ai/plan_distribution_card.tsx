/*
 * Shows how the experts' plans for a match spread over its outcomes, or a locked preview with a
 * button to subscribe. Whether the view has play statistics decides between the two. The VIP row
 * beneath is worked out from the same module and hands its action to the controller, whose next
 * load brings the card its new content. The app's config can leave that row out.
 */
import { AppConfigStore } from "../../../core/config/config_store.ts";
import type { MatchSportsType } from "../../../core/match_sports_type.ts";
import { type AiModuleModel, hasPlayStats } from "../../../expert/plans/models/ai_models.ts";
import { Container } from "../../../kit/container.ts";
import { useView } from "../../../kit/use_controller.tsx";
import { AppImage } from "../../../ui/images/app_image.tsx";
import cardStyles from "./ai_card.module.css";
import { AiCard } from "./ai_card.tsx";
import { AvatarStack } from "./avatar_stack.tsx";
import type { MatchAiController } from "./match_ai_controller.ts";
import { LockedPlayTypeRow, PlayTypeRow } from "./outcome_block.tsx";
import styles from "./plan_distribution_card.module.css";
import { vipOfferOf } from "./vip_offer.ts";

interface ModuleProps {
  module: AiModuleModel;
  ai: MatchAiController;
}

/** How the plans for the match spread over its outcomes, or how to get to see it. */
export function MatchPlanDistributionCard({ module, ai, sport }: ModuleProps & { sport: MatchSportsType }) {
  const config = useView(Container.find(AppConfigStore));
  // The assertion on planCnt below relies on hasPlayStats having been asked first. The sport
  // matters only while locked, with three hidden outcomes for football and two for basketball;
  // open rows go by the playType of each stat.
  const { view } = module;
  return (
    <AiCard
      title="专家方案分布"
      note={view?.planCntDisplay && `${view.planCntDisplay}位专家提供方案`}
      onMore={() => ai.openPlanDistributionForItem()}
      footer={config.isVipConfigOn && <VipRow module={module} ai={ai} />}
    >
      <div className={cardStyles.panel}>
        {hasPlayStats(view) ? (
          view.planCnt!.playBeans.map((stat, index) => (
            // biome-ignore lint/suspicious/noArrayIndexKey: one way to play may come twice
            <PlayTypeRow key={index} stat={stat} />
          ))
        ) : (
          <>
            <Subscription module={module} ai={ai} />
            <LockedPlayTypeRow sport={sport} />
          </>
        )}
      </div>
    </AiCard>
  );
}

/**
 * At most five pictures are drawn, however many subscribers the text gives, and none when the list
 * is empty. Five of them take 26 + 20 × 4 = 106 pixels.
 */
const Subscription = ({ module, ai }: ModuleProps) => (
  <div className={styles.subscription}>
    <AvatarStack logos={module.userLogoList.slice(0, 5)} diameter={26} />
    <span className={styles.buyers}>已有{module.sales}人订阅</span>
    <button type="button" className={styles.subscribe} onClick={() => ai.openPlanDistribution()}>
      {module.typeOrderButton || "立即订阅"}
    </button>
  </div>
);

/** What a membership brings for this match. */
function VipRow({ module, ai }: ModuleProps) {
  // Without a button the message stands alone, as when the day's unlocks are used up. The action
  // is also the name of the button's CSS class, so a new kind of VipAction needs a class of that
  // name.
  const { message, button } = vipOfferOf(module);
  return (
    <div className={styles.vip}>
      <span>{message}</span>
      {button && (
        <button type="button" className={styles[button.action]} onClick={() => ai.onVipAction(button.action)}>
          {button.text}
          {button.action === "centre" && <AppImage src="assets/images/vip/vip_arrow.png" width={14} />}
        </button>
      )}
    </div>
  );
}
