import type { StackRoute } from "../../kit/page_stack.ts";
import { isJsonMap } from "../json/schema.ts";
import { AppRouter } from "./app_router.ts";
import { isLiveRoomPath, liveRoomPath } from "./live_room_path.ts";

/** Closes what is open above the newest route that `reached` accepts. */
export const popRoutesUntil = (reached: (route: StackRoute) => boolean): void =>
  AppRouter.stack.popUntil(reached);

/** For `popRoutesUntil`. */
export const popRoutesUntilMain = ({ name }: StackRoute): boolean => name === "/main";
export const popRoutesUntilLiveRoom = ({ name }: StackRoute): boolean => isLiveRoomPath(name);

/** Closes the top page, dialog or sheet. A page that closes itself uses `useRoute().close` instead. */
export const closeCurrentRoute = (result?: unknown): void => AppRouter.stack.pop(result);

export function popPages(count: number): void {
  for (let popped = 0; popped < Math.max(count, 1); popped++) closeCurrentRoute();
}

/** The arguments of the page on top, for code that stands outside of it. */
export function routeArguments(): Record<string, unknown> | undefined {
  const args = AppRouter.stack.topPage?.arguments;
  return isJsonMap(args) ? args : undefined;
}

interface NavigateOptions {
  parameters?: Record<string, string>;
  preventDuplicates?: boolean;
}

/** Opens a page of the route table as it is, unless it is the current one: no login, tabs or web addresses. */
export async function navigateToRoute(
  path: string,
  args?: unknown,
  { parameters, preventDuplicates = true }: NavigateOptions = {},
): Promise<unknown> {
  return preventDuplicates && path === AppRouter.currentRoute
    ? undefined
    : AppRouter.open(path, args, parameters);
}

export const replaceWithLiveRoom = (args: Record<string, unknown>): Promise<unknown> =>
  AppRouter.replace(liveRoomPath, args);
