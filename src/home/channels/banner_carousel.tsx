/*
 * Shows banners in a carousel with dots over it. One `TabController` links the two: the carousel
 * is driven by it, and the dots follow its index. A tap hands the banner and its place to the
 * caller, which decides what to open.
 */
import { useMemo } from "react";
import type { ResourceConfigItem } from "../../core/config/resource_api.ts";
import { useEmitter } from "../../kit/use_emitter.ts";
import { Carousel } from "../../ui/controls/carousel.tsx";
import { PageDots } from "../../ui/controls/page_dots.tsx";
import { AppImage } from "../../ui/images/app_image.tsx";
import { TabController } from "../../ui/tabs/tab_controller.ts";
import styles from "./banner_carousel.module.css";

interface BannerCarouselProps {
  banners: readonly ResourceConfigItem[];
  /** Width by height. */
  aspect: number;
  /** Of the corners. */
  radius: number;
  /**
   * The index tells two equal banners apart.
   */
  onTap: (banner: ResourceConfigItem, index: number) => void;
}

const dots = {
  size: 4,
  activeWidth: 10,
  colour: "rgb(255 255 255 / 54%)",
  activeColour: "#fff",
  spacing: 1.5,
};

/** The pictures of the editors, one after the other. */
export function BannerCarousel({ banners, aspect, radius, onTap }: BannerCarouselProps) {
  const { length } = banners;
  // Kept for as long as the number of banners stays the same, so a new render does not lose the
  // slide on show. Going from three banners to four makes a new controller.
  const slides = useMemo(() => new TabController(length), [length]);
  // Draws the component again when the slide changes, which moves the dots; a single banner has
  // none.
  const index = useEmitter(slides.changes, () => slides.index);
  return (
    <div className={styles.banners} style={{ aspectRatio: aspect, borderRadius: radius }}>
      <Carousel controller={slides}>
        {banners.map((banner, place) => (
          <button
            // biome-ignore lint/suspicious/noArrayIndexKey: two banners may be the same
            key={place}
            type="button"
            className={styles.banner}
            aria-label={banner.title || "活动"}
            onClick={() => onTap(banner, place)}
          >
            <AppImage src={banner.imgUrl} width="100%" height="100%" />
          </button>
        ))}
      </Carousel>
      {length > 1 && (
        <div className={styles.dots}>
          <PageDots count={length} index={index} style={dots} duration={300} />
        </div>
      )}
    </div>
  );
}
