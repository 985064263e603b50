import { once } from "../../core/json/once.ts";
import type { ExpertArguments } from "../../pages/expert_pages.ts";
import type { ExpertHomeInfoModel, ExpertHomeTabModel } from "./expert_home_models.ts";

/** What there can be of an expert. Links name a tab by its code. */
export const ExpertHomeTab = { plans: 1, sheets: 2, packs: 3, videos: 4, articles: 5 } as const;
export type ExpertHomeTab = (typeof ExpertHomeTab)[keyof typeof ExpertHomeTab];

export interface ExpertHomeTabEntry {
  type: ExpertHomeTab;
  title: string;
}

export function tabsOf(profile: ExpertHomeInfoModel, areVideosOn = true): ExpertHomeTabEntry[] {
  const { plan, isPlanList, planListCnt, packCnt, isVideo, isArticle } = profile;
  const tab = (isOffered: boolean, type: ExpertHomeTab, title: string) =>
    isOffered ? [{ type, title }] : [];
  return [
    ...tab(plan === 1, ExpertHomeTab.plans, "方案"),
    ...tab(isPlanList === 1, ExpertHomeTab.sheets, planListCnt > 0 ? `计划单(${planListCnt})` : "计划单"),
    ...tab(packCnt > 0, ExpertHomeTab.packs, "包月"),
    ...tab(isVideo === 1 && areVideosOn, ExpertHomeTab.videos, "视频"),
    ...tab(isArticle === 1, ExpertHomeTab.articles, "文章"),
  ];
}

/** The labels that this app knows, each with how many plans it has. */
export function labelsOf(profile: ExpertHomeInfoModel): ExpertHomeTabModel[] {
  const counts: Record<number, number | undefined> = {
    1: profile.planFootSingleCnt,
    2: profile.planBasketSingleCnt,
    3: profile.planNumberCnt,
    4: profile.planQtCnt,
    9: profile.planGroupCnt,
  };
  return profile.labelList
    .filter(({ type }) => type === 0 || type in counts)
    .filter(once(labelKey))
    .map((label) => ({ ...label, cnt: counts[label.type] ?? label.cnt }));
}

/** The label that a link names counts most, then the server's choice, then the sport of the link. */
export const firstLabel = (
  labels: readonly ExpertHomeTabModel[],
  { labelId, sportsId }: Pick<ExpertArguments, "labelId" | "sportsId">,
): ExpertHomeTabModel | undefined =>
  labels.find(({ id }) => id === labelId) ??
  labels.find(({ isDefault }) => isDefault === 1) ??
  labels.find(({ type }) => type === sportsId);

/** Of labels, only those of the editors need have an id. */
export const labelKey = ({ type, id }: ExpertHomeTabModel): string => `${type}_${id}`;

/** Where a list stands: in a tab and, if it is the one of the plans, below a label. */
export interface PlaceInHome {
  tab: ExpertHomeTab;
  label?: ExpertHomeTabModel;
}
