import { Container } from "../../kit/container.ts";
import { tryDecodeJsonMap } from "../json/json_text.ts";
import { AppConfigStore } from "./config_store.ts";
import { MarketingPositionTag } from "./marketing_position.ts";
import type { ResourceConfigItem } from "./resource_api.ts";

const { match, mine, expertHome, plan } = MarketingPositionTag;

/** What the editors set for the match tab shows on its lists, unless a list has something of its own. */
const matchLists: ReadonlySet<string> = new Set([
  MarketingPositionTag.matchFocusPage,
  MarketingPositionTag.matchAllPage,
  MarketingPositionTag.matchOngoingPage,
  MarketingPositionTag.matchSchedulePage,
  MarketingPositionTag.matchResultPage,
  MarketingPositionTag.matchCustomPage,
]);

const screenWidth = 375;

/** A picture with a link. */
export interface MarketingElementConfig {
  href: string;
  imgUrl: string;
  /** What the picture says, for those who can't see it. */
  title: string;
  /** Infinity for as wide as there is room. */
  width: number;
  height: number;
  /** Left, top, right and bottom. */
  margin: number[];
  radius: number;
  mode: number;
  /** The experts on whose pages it shows. */
  expertIds: string[];
  position: number;
  align: number;
}

export interface MarketingDecision {
  show: boolean;
  /** In a list: the index of the row above which it stands. */
  position: number;
}

const nothing: MarketingDecision = { show: false, position: -1 };

export const MarketingConfig = {
  /** The element of a page. `target` is the expert on whose page or plan it would stand. */
  lookup(page: MarketingPositionTag, target = ""): MarketingElementConfig | null {
    const entry = findEntry(page, target) ?? (matchLists.has(page) ? findEntry(match, target) : undefined);
    return entry ? readElement(entry) : null;
  },

  /** For a page with several places: the element of one of them. */
  lookupAt(page: MarketingPositionTag, position: number): MarketingElementConfig | null {
    const elements = entriesOf(page).map(readElement);
    return elements.find((element) => element?.position === position) ?? null;
  },

  /** Whether the page shows its element, and where. */
  resolveForPage(page: MarketingPositionTag, { target = "" } = {}): MarketingDecision {
    const element = MarketingConfig.lookup(page, target);
    if (!element || page === mine) return nothing;
    const isForExperts = page === expertHome || page === plan;
    return { show: !isForExperts || element.expertIds.includes(target), position: element.position };
  },
};

const entriesOf = (page: MarketingPositionTag) =>
  Container.find(AppConfigStore).marketing.filter(({ button }) => button === page);

function findEntry(page: MarketingPositionTag, target: string): ResourceConfigItem | undefined {
  const entries = entriesOf(page);
  if (page !== expertHome && page !== plan) return entries[0];
  return entries.find(({ content }) => {
    const experts = tryDecodeJsonMap(content)?.expertIds;
    return target !== "" && Array.isArray(experts) && experts.includes(target);
  });
}

/** Null when the editors left something that can't be read. */
function readElement({ classId, content, extInfo, href, imgUrl, title }: ResourceConfigItem) {
  const isForExperts = classId === "expert_marketing";
  const config = isForExperts
    ? tryDecodeJsonMap(content)
    : classId === "app_marking"
      ? tryDecodeJsonMap(extInfo)
      : {};
  const { margin: edges = [], expertIds = [], ...sizes } = config ?? {};
  if (!config || !Array.isArray(edges) || (isForExperts && !Array.isArray(config.expertIds))) return null;

  const number = (name: string, fallback: number) => {
    const value = Number.parseFloat(String(sizes[name]));
    return Number.isNaN(value) ? fallback : value;
  };
  const margin = edges.map((edge) => Math.max(0, Number.parseInt(String(edge), 10) || 0));
  const [left = 0, , right = 0] = margin;
  const ratio = number("wh_ratio", 0);
  // With the right margin added: so the editors work out their ratios.
  const height = ratio > 0 ? (screenWidth - left + right) / ratio : number("height", 80);
  const width = number("width", 0);
  return {
    href,
    imgUrl,
    title,
    width: width > 0 ? width : Number.POSITIVE_INFINITY,
    height: height < 0 ? 80 : height,
    margin,
    radius: number("radius", 8),
    mode: Math.trunc(number("mode", 0)),
    expertIds: isForExperts ? (expertIds as unknown[]).map(String) : [],
    position: Math.trunc(number("position", 0)),
    align: Math.trunc(number("align", 0)),
  };
}
