import type { ResourceConfigItem } from "../config/resource_api.ts";
import { AppRouter } from "./app_router.ts";

/** Follows the link of a banner, a menu or a button, if the editors gave it one. Ends when what it opened is closed. */
export async function openResourceItem({
  href,
  needLogin,
}: Pick<ResourceConfigItem, "href" | "needLogin">): Promise<void> {
  if (href.trim() !== "") await AppRouter.pushJson(href.trim(), { requireLogin: needLogin === 1 });
}
