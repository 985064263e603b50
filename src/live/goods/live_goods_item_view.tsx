import { openPackByType } from "../../expert/packs/open_pack.ts";
import { PlanCard } from "../../expert/plans/cards/plan_card.tsx";
import type { ExpertPackModel } from "../../expert/plans/models/pack_models.ts";
import type { BuyParams } from "../../pages/plan_pages.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import { assetBackground } from "../../ui/images/asset_background.ts";
import { ExpertAvatarImage } from "../../ui/images/logo_images.tsx";
import { GoodsType, type LiveGoodsItem } from "./goods_models.ts";
import styles from "./live_goods_item_view.module.css";
import { PackPrice } from "./pack_price.tsx";

interface LiveGoodsItemViewProps {
  item: LiveGoodsItem;
  /** Where it is sold. */
  buyParams?: BuyParams;
  /** Before a tap opens the page of the plan or the pack. */
  onTap?: () => void;
}

/** A plan or a pack in a cart. Of a kind that this app doesn't know, nothing. */
export function LiveGoodsItemView({ item, buyParams = {}, onTap }: LiveGoodsItemViewProps) {
  const { goodsType, plan, pack } = item;
  if (goodsType === GoodsType.plan && plan) {
    const buyParam = Object.keys(buyParams).length > 0 ? buyParams : plan.buyParam;
    return (
      <div className={styles.item}>
        <PlanCard plan={{ ...plan, buyParam }} onTap={onTap} />
        <PlaceBadge {...item} />
      </div>
    );
  }
  if (goodsType !== GoodsType.pack || !pack) return null;
  const open = () => {
    onTap?.();
    void openPackByType(pack, buyParams);
  };
  return (
    <div className={styles.item}>
      <PackGoodsCard pack={pack} onTap={open} />
      <PlaceBadge {...item} />
    </div>
  );
}

const PackGoodsCard = ({ pack, onTap }: { pack: ExpertPackModel; onTap: () => void }) => (
  <button type="button" className={styles.pack} onClick={onTap}>
    <AppImage src={pack.logo} width={100} height={66} radius={4} />
    <span className={styles.texts}>
      <span className={styles.title}>{pack.title}</span>
      <span className={styles.subtitle}>{pack.title2}</span>
      <span className={styles.seller}>
        <ExpertAvatarImage src={pack.expertLogo} diameter={18} />
        <span className={styles.name}>{pack.expertName}</span>
        <PackPrice pack={pack} />
      </span>
    </span>
  </button>
);

const PlaceBadge = ({ top, num }: LiveGoodsItem) =>
  top === 1 ? (
    <span className={styles.pinned} style={assetBackground("assets/images/live/live_goods_top.png")}>
      置顶
    </span>
  ) : (
    <span className={styles.number}>{num}</span>
  );
