import { ResourceApi, type ResourceConfigItem } from "../../../core/config/resource_api.ts";
import { tryDecodeJsonMap } from "../../../core/json/json_text.ts";
import { AppRouter } from "../../../core/navigation/app_router.ts";
import { Unasked } from "../../../kit/unasked.ts";
import { showAppDialog } from "../../../ui/overlay/app_overlays.tsx";
import { BoughtContent } from "../bought_content.ts";
import { type ExpertActivityAlertModel, ExpertActivityAlertView } from "./activity_alert.tsx";

/** To whose buyers an activity is shown; codes of the protocol. */
export const ActivityAlertViewType = { plan: 1, pack: 2 } as const;
export type ActivityAlertViewType = (typeof ActivityAlertViewType)[keyof typeof ActivityAlertViewType];

/** What was bought: a plan or a pack of an expert. */
export interface ActivityTarget {
  expertId: string;
  kind: ActivityAlertViewType;
  id: number;
}

/** The activity that an expert offers to those who have bought something; null when there is none. */
export async function resolveExpertActivityAlert(
  target: ActivityTarget,
): Promise<ExpertActivityAlertModel | null> {
  const entries = await ResourceApi.fetchList("expert_activity_alert");
  const entry = activityFor(target, entries ?? []);
  return entry && readActivity(entry);
}

export async function showExpertActivityAlert(target: ActivityTarget): Promise<void> {
  const isStillHere = AppRouter.markPlace();
  const showDialog = Unasked.keep(showAppDialog);
  const alert = await resolveExpertActivityAlert(target);
  if (!alert || !isStillHere()) return;
  BoughtContent.welcomes.emit(target.expertId);
  await showDialog(<ExpertActivityAlertView {...alert} />, {
    label: "活动",
    barrierColour: "rgb(0 0 0 / 39%)",
    barrierDismissible: false,
  });
}

/**
 * An entry is for everything of an expert ("1001"), for the plans or packs among it ("1001-1"), all or those that it
 * lists, or for a single one ("1001-1-77"). The narrowest counts.
 */
export function activityFor(
  { expertId, kind, id }: ActivityTarget,
  entries: readonly ResourceConfigItem[],
): ResourceConfigItem | null {
  const named = (key: string) => entries.filter(({ button }) => button === key);
  return (
    named(`${expertId}-${kind}-${id}`).at(-1) ??
    named(`${expertId}-${kind}`).find(({ extInfo }) => extInfo === "" || listedIds(extInfo).includes(id)) ??
    named(expertId).at(-1) ??
    null
  );
}

function listedIds(extInfo: string): unknown[] {
  const ids = tryDecodeJsonMap(extInfo)?.ids;
  return Array.isArray(ids) ? ids : [];
}

function readActivity({ imgUrl, href, extInfo }: ResourceConfigItem): ExpertActivityAlertModel | null {
  const sizes = extInfo === "" ? {} : tryDecodeJsonMap(extInfo);
  if (imgUrl === "" || !sizes) return null;
  const [width, height, ratio] = ["width", "height", "wh_ratio"].map((name) => Number(sizes[name]) || 0);
  return { imgUrl, href, ...alertSize(width!, height!, ratio!) };
}

/** Three quarters of the screen. */
const usualWidth = 281.25;

/** 0 stands for what the editors left open. */
function alertSize(width: number, height: number, ratio: number) {
  if (ratio > 0 && width > 0) return { width, height: width / ratio };
  if (ratio > 0 && height > 0) return { width: height * ratio, height };
  return { width: width || usualWidth, height: height || (usualWidth * 15) / 14 };
}
