import { isJsonMap } from "../../core/json/schema.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { readJump } from "../../core/navigation/json_jump.ts";
import { idText } from "../../core/navigation/page_opener.ts";
import { isAppAddress } from "../../core/navigation/web_address.ts";
import { askUser } from "./ask_user.ts";

/** `origin` is that of the page that wants it; a link has none. */
export async function askToLeaveApp(origin = ""): Promise<boolean> {
  const who = URL.canParse(origin) ? `${new URL(origin).hostname} ` : "该链接";
  return askUser({
    title: "提示",
    content: `${who}想要打开其他应用，是否允许？`,
    confirmText: "允许",
  });
}

/**
 * `AppRouter.pushJson` for what somebody else than the operator may have written, such as an expert or a member of a group:
 * it opens another app only after a question.
 */
export async function openForeignJump(...jump: Parameters<typeof AppRouter.pushJson>): Promise<void> {
  const { args } = readJump(jump[0]) ?? {};
  const leavesApp = isJsonMap(args) && isAppAddress(idText(args.url));
  if (!leavesApp || (await askToLeaveApp())) await AppRouter.pushJson(...jump);
}
