import type { ReactNode } from "react";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { PageTrailService } from "../../core/navigation/page_trail.ts";
import { PageType } from "../../core/navigation/page_type.ts";
import { StorageService } from "../../core/storage/storage_service.ts";
import type { StackRoute } from "../../kit/page_stack.ts";
import { PackageInfo } from "../../platform/package_info.ts";
import { GuidePage } from "./guide_page.tsx";
import { type Guide, GuideReadRecord, type LaunchAdvert } from "./launch_choice.ts";
import { LaunchImages } from "./launch_images.ts";
import { LaunchPage } from "./launch_page.tsx";

/** Gives what shows the guide, or else the advert; null when the phone has the pictures of neither. */
export async function findLaunchPictures(guide: Guide | null, advert: LaunchAdvert | null) {
  const pages = guide && (await findGuidePictures(guide));
  if (pages) return () => showGuide(guide, pages);
  const picture = advert && (await LaunchImages.find("adverts", advert.imgUrl));
  return picture ? (cover: StackRoute) => showLaunchAdvert(advert, picture, cover) : null;
}

/** Null when one is missing. */
async function findGuidePictures({ pictures }: Guide): Promise<string[] | null> {
  const found = await Promise.all(pictures.map((picture) => LaunchImages.find("guides", picture)));
  return found.includes(null) ? null : (found as string[]);
}

async function showGuide({ recordKey, version }: Guide, pages: readonly string[]): Promise<void> {
  const guide = open(<GuidePage pages={pages} />);
  const seen = GuideReadRecord.create({
    appVersion: PackageInfo.version,
    version: String(version),
    readTime: new Date().toISOString(),
  });
  await StorageService.writeJson(recordKey, GuideReadRecord.toJson(seen));
  await guide;
}

/** What a tap on the advert leads to opens over the main page. */
async function showLaunchAdvert(advert: LaunchAdvert, picture: string, cover: StackRoute): Promise<void> {
  const jump = await open(<LaunchPage advert={advert} picture={picture} />);
  if (typeof jump !== "string" || jump === "") return;
  cover.close();
  PageTrailService.clear();
  PageTrailService.recordPage(PageType.launch);
  void AppRouter.pushJson(jump);
}

const open = (page: ReactNode) =>
  AppRouter.stack.push({ name: "/launch", kind: "dialog", transitionMs: 0, render: () => page }).result;
