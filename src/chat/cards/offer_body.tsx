/*
 * Draws the inside of an offer's card: title, matches, label, price and expiry. `OfferBody` picks
 * the parts by the offer's kind and hands them to the common `Body`; plans and packs bring a price
 * component of their own, while a sheet has neither price nor expiry.
 */
import { lightFormat } from "date-fns";
import { tryParseDateTime } from "../../core/date_time.ts";
import { costOf, defaultTerm } from "../../expert/packs/pack_terms.ts";
import { BoughtContent } from "../../expert/plans/bought_content.ts";
import type { ExpertPackModel } from "../../expert/plans/models/pack_models.ts";
import type { ExpertPlanModel, PlanMatchModel } from "../../expert/plans/models/plan_models.ts";
import { useEmitter } from "../../kit/use_emitter.ts";
import { formatAmount } from "../../pay/pay_types.ts";
import { formatDateWithToday } from "../../ui/format/date_text.ts";
import { formatDecimal2 } from "../../ui/format/numbers.ts";
import styles from "./offer_body.module.css";
import type { Offer } from "./offers.ts";

/** What is offered, about which matches and for how much. */
export function OfferBody({ offer }: { offer: Offer }) {
  switch (offer.kind) {
    case "plan": {
      const { planTitle, matchBries, priceOutTime } = offer.plan;
      return (
        <Body title={planTitle} matches={matchBries} label="方案" outTime={priceOutTime}>
          <PlanPrice plan={offer.plan} />
        </Body>
      );
    }
    case "pack":
      return (
        <Body title={offer.pack.title} label="套餐" outTime={offer.pack.priceOutTime}>
          <PackPrice pack={offer.pack} />
        </Body>
      );
    case "sheet": {
      const { title, list } = offer.sheet.planListIssue;
      // A sheet holds its matches per entry of its list; they are joined into one list in that
      // order.
      return <Body title={title} matches={list.flatMap(({ matchBries }) => matchBries)} label="计划单" />;
    }
  }
}

interface BodyProps {
  title: string;
  matches?: readonly PlanMatchModel[];
  label: string;
  outTime?: string;
  /** The price. */
  children?: React.ReactNode;
}

function Body({ title, matches = [], label, outTime, children }: BodyProps) {
  // Without a date to show, the whole expiry row is left out.
  const expiry = formatDateWithToday(outTime, "yy-MM-dd HH:mm");
  return (
    <>
      <strong className={styles.title}>{title}</strong>
      {matches.map((match, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a match may stand there twice
        <span key={index} className={styles.match}>
          {matchLine(match)}
        </span>
      ))}
      <span className={styles.foot}>
        {label}
        <span className={styles.price}>{children}</span>
      </span>
      {expiry && (
        <span className={styles.foot}>
          有效期至
          <span>{expiry}</span>
        </span>
      )}
    </>
  );
}

function matchLine({ jcMatchNo, leagueName, matchTime, homeName, guestName }: PlanMatchModel): string {
  const time = tryParseDateTime(matchTime);
  // Missing parts, an unreadable time among them, drop out without leaving a double space. A match
  // on 7 March at 19:30 shows "3/7 19:30".
  const parts = [jcMatchNo, leagueName, time && lightFormat(time, "M/d H:mm"), homeName];
  return `${parts.filter(Boolean).join(" ")} vs ${guestName}`;
}

function PlanPrice({ plan }: { plan: ExpertPlanModel }) {
  const { price, priceOld, priceCoupon } = plan;
  // A purchase made elsewhere in the app redraws the card through the emitter, without a new
  // request. As a hook it has to stand before the first return.
  const isBought = useEmitter(BoughtContent.changes, () => plan.buy || BoughtContent.has(plan));
  // The order matters: without a price nothing is shown, even for a bought plan, and a bought plan
  // reads 已解锁 even if it is free.
  if (!price) return null;
  if (isBought) return <span className={styles.unlocked}>已解锁</span>;
  if (Number(price) === 0) return <b className={styles.free}>免费</b>;
  const isReduced = Number(priceOld ?? 0) > Number(price);
  // The struck price is the highest one known. With price 66, old price 99 and coupon price 50,
  // the card shows 券后50钻 and strikes 99; without an old price it strikes 66.
  const before = isReduced ? priceOld! : price;
  return (
    <>
      <b>{priceCoupon === null ? `${formatAmount(price)}钻` : `券后${formatAmount(priceCoupon)}钻`}</b>
      {(isReduced || priceCoupon !== null) && <s>{formatAmount(before)}钻</s>}
    </>
  );
}

function PackPrice({ pack }: { pack: ExpertPackModel }) {
  const term = defaultTerm(pack);
  if (!term) return null;
  const { amount, unit } = costOf(term, "钻");
  // A term without a price in 钻, such as one paid in 紫钻, shows no former price, since that is
  // always given in 钻.
  const isReduced = term.price > 0 && term.oldPrice > term.price;
  return (
    <>
      <b>{`${formatDecimal2(amount)}${unit}/${term.days}天`}</b>
      {isReduced && <s className={styles.former}>{`${formatDecimal2(term.oldPrice)}钻/${term.days}天`}</s>}
    </>
  );
}
