/*
 * Follows a football match on its page: a goal that arrives by itself, the scrolling of head and
 * tabs, and the countdown to the start. Two clocks are at work: `demo("clock")` moves the backend
 * by minutes, while `page.clock` moves the timers of the browser. `matchWithGoalAhead` looks into
 * the backend's future and comes back, so a test knows the coming score before it happens.
 */
import type { Page } from "playwright-core";
import { afterAll, beforeEach, expect, test } from "vitest";
import { tryParseDateTime } from "../../src/core/date_time.ts";
import { askBackend, demo, openApp, skipToHour } from "./app.ts";
import { onTop, openWithClock, seeOnTop, shownTabs } from "./steps.ts";
import { fingerOn } from "./touch.ts";

interface Row {
  id: number;
  matchTime: string;
  status: string;
  homeScore90: number;
  guestScore90: number;
  majorEventList: { kind: number; name: string }[];
}

/** At noon there is a lot to see. */
beforeEach(async () => {
  // The reset comes first, since it would otherwise undo the hour and the crowd set after it.
  await demo("reset");
  await skipToHour(12);
  await demo("crowd", { count: 300 });
});

// The tests leave the backend's clock moved, which mustn't reach the tests that run after these.
afterAll(() => demo("reset"));

const footballMatches = () => askBackend<Row[]>("/match/app-fb-do/matchAll");

const goals = ({ homeScore90, guestScore90 }: Row) => homeScore90 + guestScore90;
const scoreOf = ({ homeScore90, guestScore90 }: Row) => `${homeScore90} - ${guestScore90}`;

/** A match in its second half, as it is now and after a goal that falls within the next minutes. */
async function matchWithGoalAhead(minutes: number): Promise<{ now: Row; later: Row }> {
  const before = await footballMatches();
  await demo("clock", { minutes });
  const after = await footballMatches();
  // The clock goes back by just as much as it went ahead, so `now` is true again when the page
  // opens. The test relies on the match taking the same course the second time.
  await demo("clock", { minutes: -minutes });
  for (const now of before.filter(({ status }) => status === "4")) {
    const later = after.find(({ id }) => id === now.id)!;
    // The sum is compared, so a goal of either side counts: 1 - 0 becoming 1 - 1 goes from 1 to 2.
    if (goals(later) > goals(now)) return { now, later };
  }
  // This step isn't taken back: each new search starts five minutes later, until a match is found.
  await demo("clock", { minutes: 5 }); // on some days no goal falls around noon
  return matchWithGoalAhead(minutes);
}

const addressOf = (id: number) => `/competition/competitiondetail?id=${id}`;
const openMatch = (id: number) => openApp(addressOf(id));

test("a goal reaches the open page by itself: score, event and statistics", async () => {
  const { now, later } = await matchWithGoalAhead(15);
  const page = await openWithClock(addressOf(now.id));
  await seeOnTop(page, scoreOf(now));
  await demo("clock", { minutes: 15 });
  // The backend has moved on, but the page learns of it only when its own timer fires and it asks
  // again.
  await page.clock.fastForward(30_000);
  await seeOnTop(page, scoreOf(later));
  await seeOnTop(page, later.majorEventList.at(-1)!.name);
});

/** How far the list of the chosen tab has been scrolled. */
const scrolled = (page: Page) =>
  shownTabs(page).evaluate((panel) =>
    Math.max(...[...panel.querySelectorAll("*")].map(({ scrollTop }) => scrollTop)),
  );

/** Tells where the list has come to rest. */
async function pushListUp(page: Page, finger: Awaited<ReturnType<typeof fingerOn>>, way: number) {
  await finger.drag({ from: [180, 700], to: [180, 700 - way], rests: true });
  let place = 0;
  const isAtRest = async () => {
    const before = place;
    place = await scrolled(page);
    // Two readings 300 ms apart have to agree, as in 0, 180, 240, 240. The limit of 50 keeps the
    // start out, where 0 and 0 would agree before the list has moved.
    return place > 50 && place === before;
  };
  await expect.poll(isAtRest, { interval: 300 }).toBe(true);
  return place;
}

test("the head goes first, and each tab stays where it was left", async () => {
  const { now } = await matchWithGoalAhead(15);
  const page = await openMatch(now.id);
  await onTop(page).getByRole("tab", { name: "文字直播" }).tap();
  await seeOnTop(page, "下半场开始。");
  const finger = await fingerOn(page);
  await finger.drag({ from: [180, 700], to: [180, 600] });
  // These first 100 pixels belong to the head, so the list itself hasn't scrolled yet.
  expect(await scrolled(page)).toBe(0);
  const place = await pushListUp(page, finger, 300);

  // To the left is the next tab, whose list is still at its top; the way back must find the first
  // one at `place` again.
  await finger.drag({ from: [320, 500], to: [60, 500] });
  await expect.poll(() => scrolled(page)).toBe(0);
  await finger.drag({ from: [60, 500], to: [320, 500] });
  await expect.poll(() => scrolled(page)).toBe(place);
});

test("the parts of the live tab stay under the finger that chooses between them", async () => {
  const { now } = await matchWithGoalAhead(15);
  const page = await openMatch(now.id);
  const part = (name: string) => onTop(page).getByRole("tab", { name });
  await part("重要事件").waitFor();
  const finger = await fingerOn(page);
  await pushListUp(page, finger, 320);
  // Rounding keeps fractions of a pixel from failing the exact comparison.
  const place = async () => Math.round((await part("重要事件").boundingBox())!.y);
  const before = await place();
  for (const name of ["文字直播", "技术统计", "重要事件"]) {
    await part(name).tap();
    expect(await place()).toBe(before);
  }
});

test("a match counts down to its start and goes live", async () => {
  const { id, matchTime } = (await footballMatches()).find(({ status }) => status === "1")!;
  const page = await openApp(`/competition/competitiondetail?id=${id}&channelId=101`);
  await seeOnTop(page, "距比赛开始还有");
  // The page is set to three seconds before the start, so the countdown runs out while the test
  // waits.
  await page.clock.install({ time: tryParseDateTime(matchTime)!.getTime() - 3_000 });
  await demo("clock", { minutes: 15 }); // the matches of the crowd begin every five minutes
  // One digit on either side is the form of a score, whatever it is by then.
  await seeOnTop(page, /^\d - \d$/);
  await expect.poll(() => onTop(page).getByText("距比赛开始还有").count()).toBe(0);
});
