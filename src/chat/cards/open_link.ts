/*
 * Opens the page behind a link card, unless the link has expired.
 */
import { AppRouter } from "../../core/navigation/app_router.ts";
import type { JumpTarget } from "../../core/navigation/jump_target.ts";
import { showToastMessage } from "../../kit/toast.ts";

/**
 * A link without an expiry never runs out.
 */
export const isOver = ({ expireTime }: JumpTarget): boolean =>
  expireTime !== null && expireTime.getTime() < Date.now();

/** Where a link card leads. */
export async function openChatLinkPayload(link: JumpTarget | null): Promise<void> {
  if (!link) return;
  const { path, arguments: args, title } = link;
  // Expiry comes first, so an expired link without a path still shows the toast; an unexpired one
  // does nothing.
  if (isOver(link)) showToastMessage("活动已过期");
  else if (path !== "")
    await AppRouter.pushJson(JSON.stringify({ path, arguments: args }), {
      parameters: { title: title || "详情" },
    });
}
