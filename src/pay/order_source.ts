import { AppConfigStore, configItemJsonMap } from "../core/config/config_store.ts";
import { type PageTrailEntry, PageTrailService } from "../core/navigation/page_trail.ts";
import { PageType } from "../core/navigation/page_type.ts";
import { Container } from "../kit/container.ts";
import type { BuyParams } from "../pages/plan_pages.ts";

/** Tells the backend on which way the user came to a purchase. */
interface OrderSource {
  /** Where the way began. */
  sourceType: string;
  /** Its last pages, the oldest first. */
  sourceInfo: string;
}

const usualCount = 20;

export function entrySource(): OrderSource | null {
  const trail = PageTrailService.entries;
  const first = trail[0];
  if (!first) return null;
  const last = trail.slice(-pageCount());
  const isCustom = first.position === PageType.custom;
  return {
    sourceType: (isCustom && first.name) || first.position.name,
    sourceInfo: (last.length > 1 ? last.slice(1) : last).map(labelOf).join(","),
  };
}

/** How many pages the backend wants to hear of. */
function pageCount(): number {
  const { count } = configItemJsonMap(Container.find(AppConfigStore).findConfig("order_source"));
  return typeof count === "number" && Number.isInteger(count) && count >= 1 ? count : usualCount;
}

function labelOf({ position, ipc, name = "" }: PageTrailEntry): string {
  if (position === PageType.custom) return ipc === "" || ipc === "null" ? name : `${name}_${ipc}`;
  return position.carriesId ? `${position.name}_${ipc}` : position.name;
}

/** What an order tells of the conversation or live room under which something is sold. */
export function saleContext({ kefuId, roomId }: BuyParams) {
  return {
    params: { ...(kefuId != null && { kefuId }), ...(roomId != null && { roomId }) },
    kefuId: Number(kefuId) || undefined,
  };
}
