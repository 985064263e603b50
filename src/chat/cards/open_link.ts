import { AppRouter } from "../../core/navigation/app_router.ts";
import type { JumpTarget } from "../../core/navigation/jump_target.ts";
import { showToastMessage } from "../../kit/toast.ts";
import { openForeignJump } from "../../ui/dialogs/leaving_the_app.ts";

export const isOver = ({ expireTime }: JumpTarget): boolean =>
  expireTime !== null && expireTime.getTime() < Date.now();

/** Where a link card leads. In a group anybody may have sent it, in a service chat the staff has. */
export async function openChatLinkPayload(link: JumpTarget | null, isOfGroup: boolean): Promise<void> {
  if (!link) return;
  const { path, arguments: args, title } = link;
  if (isOver(link)) return showToastMessage("活动已过期");
  if (path === "") return;
  const jump = JSON.stringify({ path, arguments: args });
  const options = { parameters: { title: title || "详情" } };
  await (isOfGroup ? openForeignJump(jump, options) : AppRouter.pushJson(jump, options));
}
