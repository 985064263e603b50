import { useEffect, useState } from "react";
import { AppConfigStore } from "../../core/config/config_store.ts";
import type { MarketingPositionTag } from "../../core/config/marketing_position.ts";
import { Container } from "../../kit/container.ts";
import { useView } from "../../kit/use_controller.tsx";

/** The index of the row above which the picture of the editors stands; -1 without one, as on the first screen. */
export function useBannerRow(page: MarketingPositionTag): number {
  const { marketing } = useView(Container.find(AppConfigStore), "marketing");
  const [row, setRow] = useState(-1);
  useEffect(() => {
    if (marketing.length === 0) return;
    import("../../core/config/marketing_config.ts").then(
      ({ MarketingConfig }) => setRow(MarketingConfig.resolveForPage(page).position),
      () => {}, // the list does without
    );
  }, [marketing, page]);
  return row;
}
