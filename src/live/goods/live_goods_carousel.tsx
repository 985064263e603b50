import { useView } from "../../kit/use_controller.tsx";
import { useEmitter } from "../../kit/use_emitter.ts";
import { openPack, openPlan } from "../../pages/plan_pages.ts";
import { Carousel } from "../../ui/controls/carousel.tsx";
import { PageDots } from "../../ui/controls/page_dots.tsx";
import { AppImage } from "../../ui/images/app_image.tsx";
import type { LivePageController } from "../room/live_page_controller.ts";
import { useRoomScreen } from "../room/room_screen.ts";
import { LiveGoodsCard } from "./live_goods_card.tsx";
import styles from "./live_goods_carousel.module.css";
import type { LiveFloatGoodsEntry } from "./room_goods.ts";

const dots = {
  size: 4,
  activeWidth: 4,
  colour: "rgb(194 194 194 / 50%)",
  activeColour: "var(--brand)",
  spacing: 2,
};

/** What the host shows to buy, one card after the other. */
export function LiveGoodsCarousel({ live }: { live: LivePageController }) {
  const goods = useView(live.goods);
  const { cards, carousel } = goods;
  const index = useEmitter(carousel.changes, () => carousel.index);
  const { turnUpright } = useRoomScreen();
  if (!goods.isCarouselOpen || cards.length === 0) return null;
  const open = async ({ plan, pack }: LiveFloatGoodsEntry) => {
    await turnUpright();
    const buyParams = { roomId: live.roomId, from: "/expertLive/expertLivePage" };
    if (pack) void openPack({ packId: pack.id, buyParams });
    else void openPlan({ ...plan, buyParams });
  };
  return (
    <div className={styles.carousel}>
      <Carousel controller={carousel} intervalMs={7_000} turnMs={500} easing="ease">
        {cards.map((card) => (
          <button key={card.id} type="button" className={styles.card} onClick={() => open(card)}>
            <LiveGoodsCard {...card} />
          </button>
        ))}
      </Carousel>
      <div className={styles.dots}>
        <PageDots count={cards.length} index={index} style={dots} />
      </div>
      <button
        type="button"
        className={styles.close}
        aria-label="关闭商品"
        onClick={() => goods.closeCarousel()}
      >
        <span>
          <AppImage src="assets/images/live/live_close.png" width={10} />
        </span>
      </button>
    </div>
  );
}
