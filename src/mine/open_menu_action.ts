import { UserService } from "../account/user_service.ts";
import type { ResourceConfigItem } from "../core/config/resource_api.ts";
import { EnvConfig } from "../core/environment/env_config.ts";
import { AppRouter } from "../core/navigation/app_router.ts";
import { Session } from "../core/session.ts";
import { Container } from "../kit/container.ts";
import { ShareSheet } from "../media/share/share_sheet.tsx";
import { showLoadingWhile } from "../ui/overlay/loading_overlay.tsx";

/** A row of a menu, as the editors have set it up. */
export interface MenuAction {
  /** "share", "join", or whatever just opens its path. */
  type: string;
  title: string;
  /** Of a page of the app, a web address, or a jump as the editors write it. */
  path: string;
  needLogin: boolean;
}

/** Where those who publish plans work. The web page fills in the login. */
const buildPublisherUrl = () => `${EnvConfig.lookup("FABUDUAN_BASE")}/?token=TOKEN&appLogin=app`;

const publisherType = 2;

/** Opens an entry of the editors that is only a link; one that leads nowhere does nothing. */
export async function openMenuEntry({ title, href, needLogin }: ResourceConfigItem): Promise<void> {
  const path = href.trim();
  if (path !== "") await openMenuAction({ type: "", title, path, needLogin: needLogin === 1 });
}

/** `publisherAddress` is the one that the editors name. */
export async function openMenuAction(
  { type, title, path, needLogin }: MenuAction,
  publisherAddress = "",
): Promise<void> {
  if (type === "share") return ShareSheet.show();
  if (needLogin && !(await Session.ensureLoggedIn())) return;
  const isStillHere = AppRouter.markPlaceForPage();
  const users = Container.find(UserService);
  const leadsToWork = type === "join" && !path.startsWith("/");
  const user = leadsToWork ? (users.user ?? (await showLoadingWhile(users.loadUserInfo()))) : null;
  if (!isStillHere()) return;
  const isPublisher = user?.type === publisherType;
  const address = isPublisher ? publisherAddress || buildPublisherUrl() : path;
  if (address.startsWith("/")) await AppRouter.push(address, { title });
  else await AppRouter.pushJson(address, { parameters: { title } });
}
