/*
 * Two carousels for the gallery: banners with dots below them, and a vertical one that changes its
 * notices on an interval. The banners and the dots meet only in the TabController: its changes
 * reach this component through useEmitter, and the new index goes on to the dots.
 */
import { useState } from "react";
import { showToastMessage } from "../../kit/toast.ts";
import { useEmitter } from "../../kit/use_emitter.ts";
import { Carousel } from "../controls/carousel.tsx";
import { PageDots } from "../controls/page_dots.tsx";
import { TabController } from "../tabs/tab_controller.ts";
import styles from "./carousel_sample.module.css";

export function BannersSample({ count }: { count: number }) {
  // The initialiser runs once, so count is read at the first render only and must stay the same
  // for a mounted sample.
  const [controller] = useState(() => new TabController(count));
  const index = useEmitter(controller.changes, () => controller.index);
  // The hue moves by 40 degrees a banner: 215, 255, 295, 335, then 375, which CSS reads as 15.
  return (
    <div className={styles.banners}>
      <Carousel controller={controller}>
        {Array.from({ length: count }, (_, banner) => (
          <button
            // biome-ignore lint/suspicious/noArrayIndexKey: a sample is known by its place
            key={banner}
            type="button"
            className={styles.banner}
            style={{ background: `hsl(${215 + 40 * banner} 45% 60%)` }}
            onClick={() => showToastMessage(`横幅 ${banner + 1}`)}
          >
            横幅 {banner + 1}
          </button>
        ))}
      </Carousel>
      <div className={styles.dots}>
        <PageDots count={count} index={index} duration={200} />
      </div>
    </div>
  );
}

export const NoticesSample = () => (
  <div style={{ height: 40 }}>
    <Carousel isVertical intervalMs={2_000}>
      {["充值优惠今天结束", "沿海杯决赛 20:00 开始", "新版本已经发布"].map((notice) => (
        <p key={notice} className={styles.notice}>
          {notice}
        </p>
      ))}
    </Carousel>
  </div>
);
