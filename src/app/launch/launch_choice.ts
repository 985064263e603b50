import { configItemJsonMap } from "../../core/config/config_store.ts";
import { ResourceConfigItem } from "../../core/config/resource_api.ts";
import { tryParseDateTime } from "../../core/date_time.ts";
import {
  bool,
  decimal,
  type Infer,
  int,
  optional,
  parseIntOrZero,
  record,
  type Schema,
  text,
  withDefault,
} from "../../core/json/schema.ts";
import { keptLaunchPictures, type LaunchPictureKind } from "../../core/storage/kept_launch_pictures.ts";
import { StorageService } from "../../core/storage/storage_service.ts";

/** A picture with a link that the app opens with. It comes at one start and is shown from the next one on. */
export const LaunchAdvert = record({
  id: int,
  sort: decimal,
  imgUrl: text,
  isShowButton: withDefault(bool, true),
  buttonText: text,
  /** Of the button, from the lower edge. */
  bottom: optional(decimal),
  startTime: text,
  endTime: text,
  href: text,
  /** The seconds for which it stays, as text. */
  countDown: text,
});
export type LaunchAdvert = Infer<typeof LaunchAdvert>;

/** That a guide has been shown, and when. */
export const GuideReadRecord = record({ appVersion: text, version: text, readTime: text });
type GuideReadRecord = Infer<typeof GuideReadRecord>;

const builtInGuideKey = "guideLocalImgVersion";
const onlineGuideKey = "guideRecord";
export const advertsKey = "launch";
export const guidesKey = "guide";

/** What isn't there keeps nobody waiting: it may come for the next start. */
export const areOnPhone = (kind: LaunchPictureKind, pictures: readonly string[]): boolean => {
  const kept = StorageService.getStringList(keptLaunchPictures[kind]);
  return pictures.every((picture) => kept.includes(picture));
};

/** Pictures that introduce the app. */
export interface Guide {
  /** Where it is noted that the user has seen it. */
  recordKey: string;
  version: number;
  pictures: readonly string[];
}

export const builtInGuide: Guide = {
  recordKey: builtInGuideKey,
  version: 1,
  pictures: [1, 2, 3, 4].map((page) => `assets/images/guide/guide_${page}.png`),
};

const compareLaunchResourceSort = (a: LaunchAdvert, b: LaunchAdvert): number => a.sort - b.sort;

function isLaunchResourceOutOfTime({ startTime, endTime }: LaunchAdvert): boolean {
  const start = tryParseDateTime(startTime)?.getTime() ?? 0;
  const end = tryParseDateTime(endTime)?.getTime() ?? 0;
  return start > Date.now() || end < Date.now();
}

export function pickLaunchAdvert(): LaunchAdvert | null {
  const adverts = readEach(advertsKey, LaunchAdvert).filter((advert) => !isLaunchResourceOutOfTime(advert));
  return adverts.sort(compareLaunchResourceSort)[0] ?? null;
}

const readStoredGuideEntries = (): ResourceConfigItem[] => readEach(guidesKey, ResourceConfigItem);

/** The version of the last online guide that the user has seen; -1 when there was none. */
export const seenGuideVersion = (): number =>
  versionOf(StorageService.readModel(onlineGuideKey, GuideReadRecord));

/** The built-in guide comes once, then the newest of the server's. */
export function pickGuide(): Guide | null {
  const builtIn = StorageService.readModel(builtInGuideKey, GuideReadRecord);
  if (versionOf(builtIn) <= 0) return builtInGuide;

  const pages = readStoredGuideEntries()
    .filter(({ imgUrl }) => imgUrl.trim() !== "")
    .map((entry) => ({ picture: entry.imgUrl.trim(), ...readGuideImageConfig(entry) }));
  const version = Math.max(-1, ...pages.map((page) => page.version));
  if (version <= seenGuideVersion()) return null;
  const newest = pages.filter((page) => page.version === version);
  const waitMinutes = Math.max(...newest.map(({ duration }) => duration));
  const minutesSinceGuide = (Date.now() - (tryParseDateTime(builtIn?.readTime)?.getTime() ?? 0)) / 60_000;
  if (minutesSinceGuide < waitMinutes) return null;
  return { recordKey: onlineGuideKey, version, pictures: newest.map(({ picture }) => picture) };
}

/** What the editors say about a picture: its guide's version, and for how many minutes that has to wait. */
export function readGuideImageConfig(entry: ResourceConfigItem): { version: number; duration: number } {
  const { version, duration } = configItemJsonMap(entry);
  return { version: parseIntOrZero(version), duration: parseIntOrZero(duration) };
}

function versionOf(guide: GuideReadRecord | null): number {
  const version = Number.parseInt(guide?.version ?? "", 10);
  return Number.isNaN(version) ? -1 : version;
}

function readEach<T>(key: string, model: Schema<T>): T[] {
  return StorageService.getStringList(key).flatMap((stored) => {
    try {
      return [model.fromJson(JSON.parse(stored))];
    } catch (error) {
      console.log("错误原因: ", error);
      return [];
    }
  });
}
