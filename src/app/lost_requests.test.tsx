import { act, render } from "@testing-library/react";
import { expect, test, vi } from "vitest";
import { createBackend } from "../../server/demo.ts";
import { dayOf } from "../../server/world/days.ts";
import { UserService } from "../account/user_service.ts";
import { AppConfigStore } from "../core/config/config_store.ts";
import { AppRouter } from "../core/navigation/app_router.ts";
import { ApiResponse } from "../core/net/api_response.ts";
import { Session } from "../core/session.ts";
import { StorageService } from "../core/storage/storage_service.ts";
import { accept, fakeBackend, unreachable } from "../core/testing/fake_backend.ts";
import { builtInChannels, discoverChannelKinds } from "../home/discover/discover_channels.tsx";
import { Container } from "../kit/container.ts";
import { AppRoot } from "./root/app_root.tsx";
import { RouteTable } from "./root/route_table.tsx";

/*
 * The pages that ask for most. Each of their requests gets lost once, and 40 seconds later the page shows what it shows
 * otherwise, although nobody has touched it.
 */

const backend = createBackend();
const user = backend.users.findBy(({ phone }) => phone === "13800000001")!;
const token = backend.users.signIn(user);

const now = new Date(2027, 0, 1, 20, 36);
const match = backend.world.football.on(dayOf(now)).find(({ start, plans }) => start > +now && plans > 5)!;
const football = builtInChannels.find(({ rid }) => rid === "homepage_foot")!;
const pages: [name: string, path: string, args?: object][] = [
  ["发现 → 足球", "/main"], // of a visitor: whom members might follow comes with a later reload
  ["the plans for a match", "/competition/competitiondetail", { id: String(match.id), channelId: "105" }],
  ["a pack for which there is a coupon", "/home/packDetail/payForPack", { id: "3081" }],
  ["an expert's videos", "/expert/detail", { expertId: "1009", index: "4" }],
];

/** Answers as the demo does, but loses one request. Gives those that were made. */
function startBackend(lost: string | undefined): Set<string> {
  const made = new Set<string>();
  const answer = (path: string) => async (data: unknown) => {
    const request = `${path} ${JSON.stringify(data)}`;
    const isLost = request === lost && !made.has(request);
    made.add(request);
    if (isLost) return unreachable;
    const { c, m, t, d = null } = await backend.answer(path, data ?? {}, { authorization: Session.token });
    return c === 200 ? accept(JSON.parse(JSON.stringify(d, withoutReaders))) : ApiResponse.failed(c, m, t);
  };
  fakeBackend(Object.fromEntries([...backend.endpoints.keys()].map((path) => [path, answer(path)])));
  return made;
}

/** There are more of them each minute. */
const withoutReaders = (name: string, value: unknown) => (name === "pv" ? 0 : value);

/** Looks at a page on a phone that has never seen the app. */
async function visit(path: string, args?: object, lost?: string) {
  vi.useFakeTimers({ now });
  vi.stubGlobal("fetch", async () => new Response(null, { status: 404 })); // pictures
  const made = startBackend(lost);
  localStorage.clear();
  await StorageService.open();
  if (path === "/main") void Container.find(AppConfigStore).loadStartData();
  else await Container.find(UserService).onLoggedIn(token, user.id);
  const renderMain = () => (path === "/main" ? discoverChannelKinds[football.rid]!.render(football) : null);
  AppRouter.use({ findPage: (name) => (name === "/main" ? { render: renderMain } : RouteTable.get(name)) });
  AppRouter.resetToMainPage();
  const view = render(<AppRoot />);
  if (path !== "/main") act(() => void AppRouter.push(path, args));
  for (let seconds = 0; seconds < 40; seconds += 2) {
    await act(() => vi.dynamicImportSettled()); // the clock stands while files are on their way
    await act(() => vi.advanceTimersByTimeAsync(2_000));
  }
  const shown = textsIn(view.container);
  await act(async () => view.unmount());
  Container.reset();
  return { made, shown };
}

/** Without times: countdowns go on. */
function textsIn(page: Element): Set<string> {
  const nodes = document.createTreeWalker(page, NodeFilter.SHOW_TEXT);
  const texts = new Set<string>();
  while (nodes.nextNode()) texts.add(nodes.currentNode.textContent!.replace(/\d+(:\d+)+/g, ""));
  return texts;
}

test.each(pages)(
  "%s",
  async (_, path, args) => {
    const { made, shown } = await visit(path, args);
    expect(shown.size).toBeGreaterThan(10);
    for (const request of made) {
      const { shown: after } = await visit(path, args, request);
      const missing = [...shown].filter((text) => !after.has(text));
      expect(missing, `${request} got lost`).toEqual([]);
    }
  },
  120_000,
);
