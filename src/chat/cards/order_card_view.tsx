import { Fragment, useLayoutEffect, useRef } from "react";
import { AppImage } from "../../ui/images/app_image.tsx";
import { useScroll } from "../../ui/lists/scroll_area.tsx";
import { LoadingState } from "../../ui/page_states/loading_state.ts";
import type { ChatController } from "../conversation/chat_controller.ts";
import type { ChatMessage } from "../conversation/chat_message.ts";
import { ChatMessageContentType } from "../model/message_codes.ts";
import { CardState } from "./card_state.tsx";
import { OfferBody } from "./offer_body.tsx";
import type { Offer } from "./offers.ts";
import { OrderCard } from "./order_card.ts";
import styles from "./order_card_view.module.css";
import { useCard } from "./use_card.ts";

interface ChatOrderCardViewProps {
  chat: ChatController;
  message: ChatMessage;
}

/** A plan, a pack or a plan sheet that can be opened and bought from the chat, or several plans. */
export function ChatOrderCardView({ chat, message }: ChatOrderCardViewProps) {
  const card = useCard(chat, message, (message) => new OrderCard(message));
  const scroll = useScroll();
  const box = useRef<HTMLDivElement>(null);
  const shape = useRef<ReturnType<typeof shapeOf>>(undefined);
  useLayoutEffect(() => {
    const before = shape.current;
    const now = shapeOf(box.current!);
    shape.current = now;
    if (!before || (before.height === now.height && before.clipPath === now.clipPath)) return;
    box.current!.animate([before, now], { duration: growthMs, easing: "ease-in-out" });
    // What stands above a folded card comes down to it: the button stays under the finger.
    const folds = parseFloat(now.height) < parseFloat(before.height);
    box.current!.style.justifyContent = folds ? "flex-end" : "";
    // Its last step may come late on a busy phone, and the browser isn't to follow it.
    if (folds) scroll.element!.animate({ overflowAnchor: ["none", "none"] }, growthMs + 100);
  });
  return (
    <div ref={box} className={styles.box}>
      {contentOf(card, { chat, message })}
    </div>
  );
}

function contentOf(card: OrderCard, { chat, message }: ChatOrderCardViewProps) {
  const { loaded: offers } = card;
  const open = (offer: Offer) => card.open(offer, chat.buyParamsFor(Number(message.writer.id) || 0));
  if (!offers.data || offers.state !== LoadingState.success)
    return <CardState state={offers.state} onRetry={() => offers.load()} />;
  if (message.type === ChatMessageContentType.mutiPlan)
    return <SeveralPlans card={card} offers={offers.data} onOpen={open} />;
  const offer = offers.data[0]!;
  return (
    <button type="button" className={styles.card} onClick={() => open(offer)}>
      <ExpertHead offer={offer} />
      <OfferBody offer={offer} />
    </button>
  );
}

const growthMs = 300;

/** How high a card is, and how much of the row's width it takes. Its box may still be on the way there. */
function shapeOf(box: HTMLElement) {
  const { offsetLeft: left, offsetWidth: width, offsetHeight } = box.firstElementChild as HTMLElement;
  return {
    height: `${offsetHeight}px`,
    clipPath: `inset(0 ${box.offsetWidth - left - width}px 0 ${left}px)`,
  };
}

const mostFolded = 3;

interface SeveralPlansProps {
  card: OrderCard;
  offers: readonly Offer[];
  onOpen: (offer: Offer) => void;
}

/** Below each expert his plans; of many only the first three until the user wants to see all. */
function SeveralPlans({ card, offers, onOpen }: SeveralPlansProps) {
  const rows = plansByExpert(offers);
  const isLong = rows.length > mostFolded;
  const shown = isLong && !card.isUnfolded ? rows.slice(0, mostFolded) : rows;
  return (
    <div className={styles.card}>
      {shown.map(({ expert, offer }, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: a plan may stand there twice
        <Fragment key={index}>
          {expert !== shown[index - 1]?.expert && <ExpertHead offer={offer} />}
          <button type="button" className={styles.plan} onClick={() => onOpen(offer)}>
            <OfferBody offer={offer} />
          </button>
        </Fragment>
      ))}
      {isLong && (
        <button
          type="button"
          className={styles.toggle}
          aria-expanded={card.isUnfolded}
          onClick={() => card.unfold(!card.isUnfolded)}
        >
          {card.isUnfolded ? "收起" : "更多"}
          <AppImage
            src={`assets/images/common/arrow/arrow_${card.isUnfolded ? "up" : "down"}.png`}
            width={16}
          />
        </button>
      )}
    </div>
  );
}

function plansByExpert(offers: readonly Offer[]) {
  const rows = offers.flatMap((offer) => {
    if (offer.kind !== "plan") return [];
    const { expertName, expertLogo, morePlan } = offer.plan;
    const expert = `${expertName}_${expertLogo}`;
    return [offer.plan, ...morePlan].map((plan): { expert: string; offer: Offer } => ({
      expert,
      offer: { kind: "plan", plan },
    }));
  });
  const experts = [...new Set(rows.map(({ expert }) => expert))];
  return experts.flatMap((expert) => rows.filter((row) => row.expert === expert));
}

function ExpertHead({ offer }: { offer: Offer }) {
  const { expertLogo, expertName } =
    offer.kind === "plan" ? offer.plan : offer.kind === "pack" ? offer.pack : offer.sheet;
  return (
    <span className={styles.head}>
      <AppImage src={expertLogo} width={26} radius={13} />
      {expertName}
    </span>
  );
}
