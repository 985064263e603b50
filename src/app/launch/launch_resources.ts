import { ResourceApi, ResourceConfigItem, ResourceConfigItems } from "../../core/config/resource_api.ts";
import { tryDecodeJsonMap } from "../../core/json/json_text.ts";
import { Wanted } from "../../core/net/wanted.ts";
import { StorageService } from "../../core/storage/storage_service.ts";
import { loadOddsCompanies } from "../../match/list/odds_companies.ts";
import { precacheImages } from "../../ui/images/precache_images.ts";
import { tabBarKey } from "../shell/tab_bar_config.ts";
import { guideBackground } from "./guide_page.tsx";
import {
  advertsKey,
  builtInGuide,
  guidesKey,
  LaunchAdvert,
  pickGuide,
  readGuideImageConfig,
  seenGuideVersion,
} from "./launch_choice.ts";
import { LaunchImages } from "./launch_images.ts";

/** Fetches what the next start shows. Whatever fails keeps what came the last time. */
export async function loadLaunchResources(): Promise<void> {
  const steps = [
    { load: loadAdverts, complaint: "获取启动页数据失败：" },
    { load: loadGuides, complaint: "获取引导页数据失败：" },
    { load: loadTabBar, complaint: "获取启动资源失败：" },
    { load: loadOddsCompanies, complaint: "获取赔率公司失败：" },
  ];
  await Promise.all(
    steps.map(({ load, complaint }) => load().catch((error) => console.log(complaint, error))),
  );
}

const loadTabBar = () =>
  new Wanted(
    () => ResourceApi.requestList("app_tabbar_config"),
    (entries) => StorageService.writeJson(tabBarKey, ResourceConfigItems.toJson(entries)),
  ).load();

async function loadAdverts(): Promise<void> {
  const entries = await ResourceApi.fetchList("app_launch");
  if (!entries) return;
  const adverts = entries.filter(({ imgUrl }) => imgUrl !== "").map(readLaunchAdvert);
  await StorageService.write(
    advertsKey,
    adverts.map((advert) => JSON.stringify(LaunchAdvert.toJson(advert))),
  );
  await LaunchImages.keep(
    "adverts",
    adverts.map(({ imgUrl }) => imgUrl),
  );
}

function readLaunchAdvert({ id, sort, imgUrl, href, extInfo }: ResourceConfigItem): LaunchAdvert {
  const look = tryDecodeJsonMap(extInfo) ?? {};
  const textOf = (name: string) => String(look[name] ?? "");
  const bottom = Number.parseFloat(textOf("bottom"));
  return {
    id,
    sort,
    imgUrl,
    href,
    isShowButton: textOf("isShowButton") !== "false",
    buttonText: textOf("buttonText"),
    bottom: Number.isNaN(bottom) ? null : bottom,
    startTime: textOf("startTime"),
    endTime: textOf("endTime"),
    countDown: textOf("content"),
  };
}

/** Keeps the guides that the user hasn't seen. */
async function loadGuides(): Promise<void> {
  const isNew = pickGuide() === builtInGuide;
  const ownPictures = isNew ? builtInGuide.pictures : [];
  if (isNew) {
    await LaunchImages.keep("guides", ownPictures);
    await precacheImages([guideBackground]);
  }
  import("./launch_pictures.tsx").catch(() => {}); // the next start has it at hand
  const entries = await ResourceApi.fetchList("guide_img");
  if (!entries) return;
  const seen = seenGuideVersion();
  const unseen = entries.filter(
    (entry) => entry.imgUrl.trim() !== "" && readGuideImageConfig(entry).version > seen,
  );
  await StorageService.write(
    guidesKey,
    unseen.map((entry) => JSON.stringify(ResourceConfigItem.toJson(entry))),
  );
  await LaunchImages.keep("guides", [...ownPictures, ...unseen.map(({ imgUrl }) => imgUrl.trim())]);
}
