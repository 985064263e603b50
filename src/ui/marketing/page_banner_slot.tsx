import { AppConfigStore } from "../../core/config/config_store.ts";
import { MarketingConfig, type MarketingPositionTag } from "../../core/config/marketing_config.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { Container } from "../../kit/container.ts";
import { useView } from "../../kit/use_controller.tsx";
import { AppImage } from "../images/app_image.tsx";

interface PageBannerSlotProps {
  page: MarketingPositionTag;
  /** The expert on whose page or plan it stands. */
  target?: string;
  /** Which of the page's places this is, when it has several. */
  position?: number;
  className?: string;
}

/** The picture that the editors put on a page; a tap follows its link. It takes no room when there is none. */
export function PageBannerSlot({ page, target, position, className }: PageBannerSlotProps) {
  useView(Container.find(AppConfigStore), "marketing");
  const element =
    position === undefined ? MarketingConfig.lookup(page, target) : MarketingConfig.lookupAt(page, position);
  if (!element) return null;
  const { href, imgUrl, title, width, height, margin, radius } = element;
  const [left = 0, top = 0, right = 0, bottom = 0] = margin;
  return (
    <div className={className}>
      <button
        type="button"
        aria-label={title || "活动"}
        style={{
          display: "block",
          width: `calc(100% - ${left + right}px)`,
          maxWidth: Number.isFinite(width) ? width : undefined,
          margin: `${top}px ${right}px ${bottom}px ${left}px`,
        }}
        onClick={() => AppRouter.pushJson(href)}
      >
        <AppImage src={imgUrl} width="100%" height={height} radius={radius} />
      </button>
    </div>
  );
}
