/*
 * Drives the controller of the main tab through a fake backend and looks at two things: the
 * channel titles in order, and the title of the selected one. The tests set the reply first, then
 * find the controller, which starts loading, and let the answer arrive before they compare.
 */
import { beforeEach, expect, test, vi } from "vitest";
import { MainTabEvents } from "../core/navigation/main_tab_events.ts";
import { StorageService } from "../core/storage/storage_service.ts";
import { accept, fakeBackend, unreachable } from "../core/testing/fake_backend.ts";
import { Container } from "../kit/container.ts";
import { HomePageController } from "./home_page_controller.ts";

const channel = (channelId: string, more: object = {}, title = channelId) => ({
  button: "channel",
  title,
  content: JSON.stringify({ channelId, rid: "homepage_news", classId: 1, ...more }),
});
/**
 * The blank title makes the reader fall back to the name of the kind, 直播.
 */
const live = channel("live", { rid: "homepage_live" }, " ");
const opensOn = (defaultChannelId: string) => ({
  button: "page_config",
  content: JSON.stringify({ defaultChannelId }),
});

let reply: unknown;
const home = () => Container.find(HomePageController);
/**
 * A timer fires after the promise callbacks already waiting, which gives the faked answers time to
 * arrive.
 */
const settle = () => new Promise((resolve) => setTimeout(resolve));
const shown = () => [
  home()
    .channels.map(({ title }) => title)
    .join(),
  home().channel?.title,
];

beforeEach(async () => {
  // The last list is kept in storage and would otherwise reach into the next test.
  await StorageService.remove("resource_list_homePageConfigV2");
  fakeBackend({ "/resource/app-do/list": () => reply as never });
});

// In the third case one channel is left of four: "x" is no class, homepage_new is an unknown kind,
// and the second c repeats an id.
test.each([
  ["the configured one", [channel("a"), live, opensOn("live")], ["a,直播", "直播"]],
  ["the first without a choice", [channel("a"), channel("b")], ["a,b", "a"]],
  [
    "what can be read",
    [channel("a", { classId: "x" }), channel("b", { rid: "homepage_new" }), channel("c"), channel("c")],
    ["c", "c"],
  ],
  ["the built-in one for an empty list", [], ["直播", "直播"]],
])("the page opens with %s", async (_, items, expected) => {
  reply = accept(items);
  home();
  await settle();
  expect(shown()).toEqual(expected);
});

test("a link finds its channel although the page was never open", async () => {
  reply = accept([channel("a"), channel("b"), live]);
  // The link names the kind, homepage_live, though the configured channel has the id live.
  home().switchToTab("homepage_live");
  await settle();
  expect(shown()).toEqual(["a,b,直播", "直播"]);
  // A name that no channel has leaves the selection alone.
  home().switchToTab("homepage_foot");
  expect(home().channel?.title).toBe("直播");
});

test("without network the last channels serve, and the next visit asks again", async () => {
  reply = unreachable;
  home();
  await settle();
  expect(shown()).toEqual(["直播", "直播"]);
  reply = accept([channel("a"), live, opensOn("a")]);
  MainTabEvents.selected.emit("/home");
  await settle();
  expect(shown()).toEqual(["a,直播", "a"]);

  // A new controller without network has the stored list at once, so nothing is awaited here.
  Container.delete(HomePageController);
  reply = unreachable;
  expect(shown()).toEqual(["a,直播", "a"]);
});

test("channels whose list got lost come by themselves, and leave the user where he is", async () => {
  vi.useFakeTimers();
  reply = unreachable;
  home();
  await vi.advanceTimersByTimeAsync(0);
  expect(shown()).toEqual(["直播", "直播"]);
  // No visit is signalled this time: the list comes within ten seconds by a timer of its own. The
  // configured first channel, a, then doesn't move the selection.
  reply = accept([channel("a"), live, opensOn("a")]);
  await vi.advanceTimersByTimeAsync(10_000);
  expect(shown()).toEqual(["a,直播", "直播"]);
});

test("a list that has changed leaves the user where he is", async () => {
  reply = accept([channel("a"), channel("b")]);
  home();
  await settle();
  Container.delete(HomePageController);
  reply = accept([channel("c"), channel("a"), channel("b")]);
  // Channel b moves from index 1 to index 2 in the new list, so the selection has to follow the
  // channel and not its position.
  home().tabs!.select(1);
  MainTabEvents.selected.emit("/home");
  await settle();
  expect(shown()).toEqual(["c,a,b", "b"]);
});
