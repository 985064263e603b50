/*
 * Draws the content of a floating goods card for a plan or a pack. An entry with a plan is drawn
 * as one, otherwise its pack is used. PackGoods and PlanGoods work out the tag, the price and the
 * extra line, and Card lays them out under the seller. Card returns a fragment, so the surrounding
 * box and any tap handling belong to whoever renders it.
 */
import type { ReactNode } from "react";
import { AppConfigStore } from "../../core/config/config_store.ts";
import { ShowRuleKey, useShowRule } from "../../core/config/show_rules.ts";
import { costOf, defaultTerm } from "../../expert/packs/pack_terms.ts";
import type { ExpertPackModel } from "../../expert/plans/models/pack_models.ts";
import type { ExpertPlanModel } from "../../expert/plans/models/plan_models.ts";
import { PlanActivity, planTagInfo } from "../../expert/plans/plan_activity.ts";
import { pairingOf } from "../../expert/plans/plan_match.ts";
import { useAllowsPlanBadge } from "../../expert/plans/plan_rules.ts";
import { Container } from "../../kit/container.ts";
import { formatDecimal2 } from "../../ui/format/numbers.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import { assetBackground } from "../../ui/images/asset_background.ts";
import { ExpertAvatarImage } from "../../ui/images/logo_images.tsx";
import styles from "./live_goods_card.module.css";
import type { LiveFloatGoodsEntry } from "./room_goods.ts";

/** A plan or a pack as it floats beside the chat. */
export const LiveGoodsCard = ({ plan, pack }: LiveFloatGoodsEntry) =>
  plan ? <PlanGoods plan={plan} /> : <PackGoods pack={pack} />;

function PackGoods({ pack }: { pack: ExpertPackModel }) {
  // A pack may have no default term. The card then still appears, with an amount of 0 and 钻/0天 as
  // its unit.
  const term = defaultTerm(pack, 1);
  const { amount, unit } = term ? costOf(term, "钻") : { amount: 0, unit: "钻" };
  return (
    <Card
      seller={pack}
      tag="包月"
      title={pack.title}
      price={formatDecimal2(amount)}
      priceSize={12}
      unit={`${unit}/${term?.days ?? 0}天`}
    >
      <span className={styles.subtitle}>{pack.title2}</span>
    </Card>
  );
}

function PlanGoods({ plan }: { plan: ExpertPlanModel }) {
  // A hook, so it is called for a series too, although the match line is then left out.
  const showsMatch = useAllowsPlanBadge(plan);
  const { matchBries, itemShow } = plan;
  const isSeries = matchBries.length > 1;
  // Two or more matches give 合集. A single match gives the play type of the first item, or an empty
  // label if there is none. No match gives an empty label as well.
  const label = isSeries ? "合集" : matchBries.length === 1 ? (itemShow[0]?.playTypeName ?? "") : "";
  return (
    <Card
      seller={plan}
      tag={<PlanTag plan={plan} label={label} />}
      title={plan.planTitle}
      titleLines={isSeries ? 3 : 2}
      price={plan.price ?? ""}
      priceSize={14}
      unit=" 钻"
    >
      {!isSeries && showsMatch && matchBries[0] && (
        <span className={styles.match}>{`${matchBries[0].leagueName} ${pairingOf(matchBries[0])}`}</span>
      )}
    </Card>
  );
}

/**
 * Taking pointsUnlock out means that a plan with this activity keeps its text label, as a plan
 * without an activity does.
 */
const { pointsUnlock, ...shownActivities } = PlanActivity;

/** A plan with an activity shows that, or nothing while the app has VIPs switched off. */
function PlanTag({ plan, label }: { plan: ExpertPlanModel; label: string }) {
  if (!Object.values<number>(shownActivities).includes(plan.activityId)) return label;
  // While VIPs are switched off this is false, and React renders false as nothing. The text label
  // doesn't come back in that case.
  const activity = Container.find(AppConfigStore).isVipConfigOn && planTagInfo(plan);
  return activity && <AppImage src={activity.image} width="auto" height={14} fit="contain" />;
}

interface CardProps {
  /**
   * Just the fields that plans and packs have in common, so that either can be passed whole as the
   * seller.
   */
  seller: Pick<ExpertPlanModel, "expertLogo" | "expertName" | "tagList">;
  /** Stands before the title. */
  tag: ReactNode;
  title: string;
  /**
   * A longer title is cut after this many lines. A series uses 3, since it has no match line
   * below; other cards have 2.
   */
  titleLines?: number;
  price: string;
  priceSize: number;
  unit: string;
  children: ReactNode;
}

function Card({ seller, tag, title, titleLines = 2, price, priceSize, unit, children }: CardProps) {
  const showsTags = useShowRule(ShowRuleKey.expertRecords);
  // Just the first tag is shown. An empty list leaves record undefined, and the line is omitted,
  // as it is when the show rule forbids it.
  const [record] = seller.tagList;
  return (
    <>
      <span className={styles.seller}>
        <ExpertAvatarImage src={seller.expertLogo} diameter={26} />
        <span className={styles.about}>
          <span className={styles.name}>{seller.expertName}</span>
          {showsTags && record && <span className={styles.record}>{record}</span>}
        </span>
      </span>
      <span className={styles.title} style={{ WebkitLineClamp: titleLines }}>
        <span className={styles.tag}>{tag}</span>
        {title}
      </span>
      <span className={styles.more}>{children}</span>
      <span className={styles.price} style={assetBackground("assets/images/live/live_goods_item_bg.png")}>
        <b style={{ fontSize: priceSize }}>{price}</b>
        {unit}
      </span>
    </>
  );
}
