import { isOwnHost } from "../../core/environment/own_hosts.ts";
import { isJsonMap } from "../../core/json/schema.ts";
import { AppRouter } from "../../core/navigation/app_router.ts";
import { type Jump, readJump } from "../../core/navigation/json_jump.ts";
import { isOnTop } from "../../core/navigation/page_opener.ts";
import { PageTrailService } from "../../core/navigation/page_trail.ts";
import type { PageType } from "../../core/navigation/page_type.ts";
import { isUrl } from "../../core/navigation/web_address.ts";
import { type AlertDialogSpec, showAlertDialog } from "../../ui/dialogs/app_dialog.tsx";

/**
 * Opens what a link from outside names. Anybody may have written it: a web page that isn't the app's own opens only after
 * a question.
 */
export async function openOutsideJump(text: string, from: PageType): Promise<void> {
  const jump = readJump(text);
  if (!jump || isOnTop(jump.path, jump.args)) return;
  const address = webAddressIn(jump);
  if (address && !isOwnHost(address) && !(await askToVisit(address))) return;
  PageTrailService.recordPage(from);
  await AppRouter.push(jump.path, jump.args);
}

/** Pages that show a web page are given its address. */
function webAddressIn({ path, args }: Jump): string {
  if (isUrl(path) || path.startsWith("http")) return withScheme(path);
  const url = isJsonMap(args) ? args.url : undefined;
  return url ? withScheme(String(url).trim()) : "";
}

const withScheme = (address: string) =>
  /^[a-z][a-z\d+.-]*:/i.test(address) ? address : `https://${address}`;

async function askToVisit(address: string): Promise<boolean> {
  const { protocol, host } = URL.canParse(address) ? new URL(address) : { protocol: "", host: "" };
  if (!/^https?:$/.test(protocol) || host === "") return false;
  return askAboutLink({
    title: "提示",
    content: `即将打开外部网站 ${host}，请注意保护个人信息。是否继续?`,
    confirmText: "继续",
  });
}

const questionName = "outside_link";

/** The newest link takes the place of one that still waits for its answer: anybody can send sixty of them. */
export async function askAboutLink(question: AlertDialogSpec): Promise<boolean> {
  AppRouter.stack.routes.find(({ name }) => name === questionName)?.close();
  return (await showAlertDialog(question, { name: questionName, standsAlone: true })) === "confirm";
}
