import type { ResourceConfigItem } from "../../core/config/resource_api.ts";
import { openResourceItem } from "../../core/navigation/open_resource_item.ts";
import { PageTrailService } from "../../core/navigation/page_trail.ts";
import { PageType } from "../../core/navigation/page_type.ts";
import { Analytics } from "../../platform/analytics.ts";
import styles from "./banner_carousel.module.css";
import { BannerCarousel } from "./banner_carousel.tsx";

interface HomeBannerSectionProps {
  /** Of the channel; anything but 2 counts as football. */
  sportsId: number;
  banners: readonly ResourceConfigItem[];
  /** Width by height. */
  aspect?: number;
}

/** The banners at the head of a channel. */
export const HomeBannerSection = ({ sportsId, banners, aspect = 4 }: HomeBannerSectionProps) => (
  <div className={styles.framed}>
    <BannerCarousel
      banners={banners}
      aspect={aspect}
      radius={10}
      onTap={(banner, index) => openBanner(banner, index, sportsId === 2 ? "篮球" : "足球")}
    />
  </div>
);

/** What is bought on the page that it opens counts as bought by the banner. */
async function openBanner(banner: ResourceConfigItem, index: number, place: string): Promise<void> {
  const label = `{类型: 首页配置轮播图, 轮播图图片id: ${banner.id}, 轮播图图片序号: ${index}, 轮播图位置: ${place}}`;
  Analytics.trackEvent("home_banner_tap", label);
  PageTrailService.recordPage(PageType.banner);
  await openResourceItem(banner);
  PageTrailService.leave(PageType.banner);
}
