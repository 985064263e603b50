import type { CSSProperties } from "react";
import { AppConfigStore } from "../../core/config/config_store.ts";
import { MarketingConfig } from "../../core/config/marketing_config.ts";
import { MarketingPositionTag } from "../../core/config/marketing_position.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { PageTrailService } from "../../core/navigation/page_trail.ts";
import { PageType } from "../../core/navigation/page_type.ts";
import { Container } from "../../kit/container.ts";
import { useView } from "../../kit/use_controller.tsx";
import { AppImage } from "../images/app_image.tsx";
import styles from "./page_banner_slot.module.css";

interface PageBannerSlotProps {
  page: MarketingPositionTag;
  /** The expert on whose page or plan it stands. */
  target?: string;
  /** Which of the page's places this is, when it has several. */
  position?: number;
  className?: string;
  /** Gives it a cross, for where it covers something. */
  onClose?: () => void;
}

/** How the picture fills its room, as the editors number it; 0 and what is unknown stretch it. */
const fits: Record<number, CSSProperties["objectFit"]> = {
  2: "contain",
  3: "cover",
  6: "scale-down",
};
/** These show the picture's whole width, or its whole height. */
const fitsWidth = 4;
const fitsHeight = 5;

/** The picture that the editors put on a page; a tap follows its link. It takes no room when there is none. */
export function PageBannerSlot({ page, target, position, className, onClose }: PageBannerSlotProps) {
  useView(Container.find(AppConfigStore), "marketing");
  const element =
    position === undefined ? MarketingConfig.lookup(page, target) : MarketingConfig.lookupAt(page, position);
  if (!element) return null;
  const { href, imgUrl, title, width, height, margin, radius, mode } = element;
  const [left = 0, top = 0, right = 0, bottom = 0] = margin;
  return (
    <div className={className}>
      <div
        className={styles.element}
        style={{
          width: `calc(100% - ${left + right}px)`,
          maxWidth: Number.isFinite(width) ? width : undefined,
          margin: `${top}px ${right}px ${bottom}px ${left}px`,
          borderRadius: radius,
        }}
      >
        <button
          type="button"
          className={styles.picture}
          style={{ height }}
          aria-label={title || "活动"}
          onClick={() => followLink(href, page, target)}
        >
          <AppImage
            src={imgUrl}
            width={mode === fitsHeight ? "auto" : "100%"}
            height={mode === fitsWidth ? "auto" : height}
            fit={fits[mode] ?? "fill"}
          />
        </button>
        {onClose && (
          <button
            type="button"
            className={styles.close}
            style={{ borderBottomLeftRadius: radius }}
            aria-label="关闭活动"
            onClick={onClose}
          >
            <AppImage src="assets/images/common/close_white.png" width={20} />
          </button>
        )}
      </div>
    </div>
  );
}

/** Orders tell whether somebody came by the activity of an expert. */
async function followLink(href: string, page: MarketingPositionTag, target: string | undefined) {
  const isOfExpert = page === MarketingPositionTag.expertHome;
  if (isOfExpert) PageTrailService.recordPage(PageType.expertHomeMarketing, target);
  await AppRouter.pushJson(href);
  if (isOfExpert) PageTrailService.leave(PageType.expertHomeMarketing, target);
}
