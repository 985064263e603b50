import { configItemJsonMap } from "../../core/config/config_store.ts";
import type { ResourceConfigItem } from "../../core/config/resource_api.ts";
import {
  type Infer,
  int,
  isJsonMap,
  jsonMap,
  record,
  rowsOrNone,
  text,
  unread,
} from "../../core/json/schema.ts";
import type { HotExpertChannel } from "../channels/home_hot_expert_section.tsx";
import { sizeOr } from "../editor_values.ts";

/** After `n` visits within `m` minutes the channel opens with the tab called `show`. */
export const VisitRule = record({ type: int, show: text, n: int, m: int });
export type VisitRule = Infer<typeof VisitRule>;

/** A part of the channel's head, and what the editors say about it. */
const HeadSection = record({ type: int, param: jsonMap });

const SportMenuConfig = record({
  sportsId: unread(int),
  showRule: rowsOrNone(VisitRule),
  list: rowsOrNone(HeadSection),
});

/** The parts of a channel, by the codes of the protocol. */
export const HeadSectionType = {
  /** Shows nothing: it only says how high the banners are. */
  bannerHeight: 1,
  banners: 2,
  entries: 3,
  notices: 4,
  lives: 5,
  hotExperts: 6,
  plans: 7,
  messages: 9,
} as const;

/** A list of plans below the head. */
export interface PlanTab {
  /** Several tabs may show plans of one kind, each with other `params`. */
  key: string;
  /** 0 for the plans of the experts whom the user follows. */
  id: number;
  name: string;
  /** Visitors see it first. */
  isSelected: boolean;
  /** Which plans the backend shall give. */
  params: Readonly<Record<string, unknown>>;
}

export interface SportChannelConfig {
  /** The head's sections in their order; null when the editors leave that to the app. */
  sections: readonly number[] | null;
  visitRules: readonly VisitRule[];
  hotExpertChannels: readonly HotExpertChannel[];
  planTabs: readonly PlanTab[];
  banners: readonly ResourceConfigItem[];
  /** Width by height. */
  bannerAspect: number;
  notices: readonly ResourceConfigItem[];
  entries: readonly ResourceConfigItem[];
}

/**
 * What the editors have put together for a sport. An entry belongs to the section whose code its `button` has; one with "1"
 * says in which order the sections stand. What can't be read is left out.
 */
export function readSportChannel(items: readonly ResourceConfigItem[]): SportChannelConfig {
  const entriesOf = (section: number) => items.filter(({ button }) => button === String(section));
  const menu = readMenu(items);
  return {
    sections: menu?.list.map(({ type }) => type) ?? null,
    visitRules: menu?.showRule ?? [],
    hotExpertChannels: readHotExpertChannels(menu),
    planTabs: entriesOf(HeadSectionType.plans).flatMap((item) => readPlanTab(item) ?? []),
    banners: entriesOf(HeadSectionType.banners),
    bannerAspect: readBannerAspect(items),
    notices: entriesOf(HeadSectionType.notices),
    entries: entriesOf(HeadSectionType.entries),
  };
}

function readMenu(items: readonly ResourceConfigItem[]): Infer<typeof SportMenuConfig> | null {
  const [menu = null] = rowsOrNone(SportMenuConfig).fromJson(
    items.filter(({ button, content }) => button === "1" && content !== "").map(configItemJsonMap),
  );
  return menu;
}

function readHotExpertChannels(menu: Infer<typeof SportMenuConfig> | null): HotExpertChannel[] {
  const section = menu?.list.find(({ type }) => type === HeadSectionType.hotExperts);
  const channels = rowsOrNone(record({ id: int, name: text, icon: text }), ({ id }) => id);
  return channels.fromJson(section?.param.list);
}

/** Width by height; the editors write it the other way round. */
export function readBannerAspect(items: readonly ResourceConfigItem[]): number {
  const section = readMenu(items)?.list.find(
    ({ type, param }) => type === HeadSectionType.bannerHeight && "aspect" in param,
  );
  return 1 / sizeOr(0.25, section?.param.aspect);
}

/** The editors know it by its name only. */
const refundedPlans = { name: "不中退", id: 901 };

function readPlanTab(item: ResourceConfigItem): PlanTab | null {
  if (item.content === "") return null;
  const { extParams, ...content } = configItemJsonMap(item);
  // The backend looks for them beside the other settings.
  const activityIds = isJsonMap(extParams) ? { activityIds: extParams.activityIds } : {};
  const searchType = content.searchType ?? 0;
  if (!Number.isInteger(searchType)) return null;
  const id = item.title === refundedPlans.name ? refundedPlans.id : (searchType as number);
  return {
    key: `${id}_${item.title}`,
    id,
    name: item.title,
    isSelected: content.select === 1,
    params: { ...content, ...(extParams !== undefined && { extParams }), ...activityIds },
  };
}
