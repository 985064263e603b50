/*
 * Lists the benefits of a pack and lets the user choose for how long to buy it. The terms are
 * derived from the pack at each render, and the choice lives in the purchase controller: a tap
 * sends a term's number there, and the card with that number is shown as checked. With one term
 * its card is worded and sized differently.
 */
import { useDiamondUnit } from "../../pay/diamond_unit.ts";
import { formatDecimal2 } from "../../ui/format/numbers.ts";
import { AppImage } from "../../ui/images/app_image.tsx";
import { assetBackground } from "../../ui/images/asset_background.ts";
import type { ExpertPackModel } from "../plans/models/pack_models.ts";
import styles from "./pack_equity_view.module.css";
import type { PackPurchaseController } from "./pack_purchase_controller.ts";
import { costOf, giftsFor, hasUpdates, type PackTerm, packTerms } from "./pack_terms.ts";

/**
 * The image is the varying part of the asset's file name and also the key in the list, so it has
 * to be unique.
 */
const benefits = [
  { image: "jingxuan", title: "精选比赛", text: "热门比赛优质分析" },
  { image: "kuaijie", title: "方便快捷", text: "省去繁琐步骤直接看" },
  { image: "xingjiabi", title: "超高性价比", text: "钜惠包月价更优惠" },
];

/**
 * The pack and the controller have to belong together, because the numbers of the pack's terms are
 * compared with the controller's.
 */
interface PackEquityViewProps {
  pack: ExpertPackModel;
  controller: PackPurchaseController;
}

/** What one gets, and for how long. */
export function PackEquityView({ pack, controller }: PackEquityViewProps) {
  // A term is known by its number, not by its position here, so the choice doesn't depend on the
  // order of the cards. If the controller has no term, no card is checked.
  const terms = packTerms(pack);
  return (
    <section className={styles.card}>
      <h2 className={styles.title} style={assetBackground("assets/images/pack/pack_pay_titile.png")}>
        {hasUpdates(pack) ? "专家套餐权益" : "专家订阅权益"}
      </h2>
      <ul className={styles.benefits}>
        {benefits.map(({ image, title, text }) => (
          <li key={image}>
            <AppImage src={`assets/images/pack/pack_buy_${image}.png`} width={42} />
            <strong>{title}</strong>
            <span>{text}</span>
          </li>
        ))}
      </ul>
      <div className={styles.terms} role="radiogroup" aria-label="时长">
        {terms.map((term) => (
          <TermCard
            key={term.number}
            pack={pack}
            term={term}
            isSingle={terms.length === 1}
            isSelected={term.number === controller.term?.number}
            onTap={() => controller.selectTerm(term.number)}
          />
        ))}
      </div>
    </section>
  );
}

interface TermCardProps {
  pack: ExpertPackModel;
  term: PackTerm;
  /**
   * Set when the pack has one term. The price is then marked as large, the daily price gets words
   * in front, and a pack of unknown type or without updates is called a subscription.
   */
  isSingle: boolean;
  isSelected: boolean;
  onTap: () => void;
}

function TermCard({ pack, term, isSingle, isSelected, onTap }: TermCardProps) {
  const diamonds = useDiamondUnit();
  // The days divide the amount below, so they must not be 0: 90 for 30 days is shown as 3 a day.
  const { days, price, oldPrice, tag } = term;
  // The amount and its unit belong together and are used for the whole and the daily price. The
  // old price takes the diamond unit instead, whatever unit the term is sold in.
  const { amount, unit } = costOf(term, diamonds);
  return (
    // biome-ignore lint/a11y/useSemanticElements: a radio button has no room for all of this
    <button type="button" role="radio" aria-checked={isSelected} className={styles.term} onClick={onTap}>
      {tag !== "" && <span className={styles.tag}>{tag}</span>}
      <span className={styles.days}>
        {isSingle && (pack.type === null || !hasUpdates(pack)) && "订阅"}
        {days}天
      </span>
      <span className={styles.price} data-large={isSingle}>
        {formatDecimal2(amount)}
        <small>{unit}</small>
      </span>
      <span className={styles.each}>
        {isSingle && "价格低至"}
        {formatDecimal2(amount / days)}
        {unit}/天
      </span>
      {giftsFor(pack, price).length > 0 && (
        <span className={styles.gift} style={assetBackground("assets/images/pack/pack_pagain_text_bg.png")}>
          限时好礼
        </span>
      )}
      {oldPrice > 0 && (
        <s>
          {formatDecimal2(oldPrice)}
          {diamonds}
        </s>
      )}
    </button>
  );
}
