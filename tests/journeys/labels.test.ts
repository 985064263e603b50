import type { Page } from "playwright-core";
import { beforeEach, expect, test } from "vitest";
import { askBackend, demo, openApp, skipToHour } from "./app.ts";
import { regular } from "./purchases.ts";
import { follow, seePage, signIn } from "./steps.ts";

interface Label {
  /** All labels of its row, whatever they count. */
  row: string;
  index: number;
}

interface Sight {
  rows: { row: string; labels: string[] }[];
  isChosen: boolean;
  /** Where a finger meets the label; null while it lies elsewhere, or below something. */
  place: { x: number; y: number } | null;
  /** What stands beside the row of the label. */
  beside: string;
  /** Something stands there that wasn't on the page when `keeps` was last asked for. */
  isNew: boolean;
  isLoading: boolean;
  isBelowDialog: boolean;
}

/** Runs in the browser: finds every row of tabs and choices, and looks at one label. */
function lookAt({ row, index, keeps }: Label & { keeps: boolean }): Sight {
  const page = document.querySelector("[data-state=top]") ?? document.body; // it may just be starting
  const hidden = "[inert], [data-selected=false]";
  const textOf = (label: HTMLElement) => label.textContent.replace(/\s*\d+\s*/g, "") || label.ariaLabel || "";
  const heightOf = (element: Element) => (element.matches("nav") ? -1 : element.getBoundingClientRect().top);
  const rows = [...page.querySelectorAll("[role=tablist], [role=radiogroup], nav")]
    .filter((element) => !element.closest(hidden))
    .sort((one, other) => heightOf(other) - heightOf(one)) // a choice can change what lies below it
    .map((element) => {
      const labels = [...element.querySelectorAll<HTMLElement>("[role=tab], [role=radio], nav > button")];
      return { element, labels, row: labels.map(textOf).join() };
    })
    .filter(({ labels }) => labels.length > 1);
  const own = rows.find((one) => one.row === row);
  const label = own?.labels[index];
  const { left = 0, top = 0, width = 0, height = 0 } = label?.getBoundingClientRect() ?? {};
  const place = { x: left + width / 2, y: top + height / 2 };
  const isInSight = label?.contains(document.elementFromPoint(place.x, place.y)) ?? false;
  // A list and the head above it share the way that it moves, a moment later: the next look tells where the label rests.
  if (!isInSight) label?.scrollIntoView({ block: "center", inline: "center", behavior: "instant" });

  const nodes: Node[] = [];
  const walker = document.createTreeWalker(page, NodeFilter.SHOW_ALL, (node) =>
    node === own?.element || (node instanceof Element && node.matches(hidden))
      ? NodeFilter.FILTER_REJECT
      : NodeFilter.FILTER_ACCEPT,
  );
  while (walker.nextNode()) nodes.push(walker.currentNode);
  const memory = window as unknown as { kept?: Set<Node> };
  if (keeps) memory.kept = new Set(nodes);
  return {
    rows: rows.map(({ row, labels }) => ({ row, labels: labels.map(textOf) })),
    isChosen: label?.matches("[aria-selected=true], [aria-checked=true], [aria-current=page]") ?? false,
    place: isInSight ? place : null,
    beside: nodes.map((node) => (node instanceof Text ? node.data.replace(/\d+/g, "0") : "")).join(""),
    isNew: nodes.some((node) => !memory.kept?.has(node)),
    isLoading: nodes.some((node) => node instanceof Element && node.ariaLabel === "加载中"),
    isBelowDialog: page.className.includes("dialog"),
  };
}

const patienceMs = 20_000;
/** What is chosen stands there at once, or says that it is loading. Later something else might change by itself. */
const showingMs = 4_000;
const noLabel: Label = { row: "", index: 0 };

/** Waits until the page has come to rest as `isRight` wants it. */
async function lookUntil(
  page: Page,
  label: Label,
  isRight: (sight: Sight) => boolean,
  waitsMs = patienceMs,
): Promise<Sight> {
  let end = Date.now() + waitsMs;
  for (let last = "", rests = 0; ; await page.waitForTimeout(50)) {
    const sight = await page.evaluate(lookAt, { ...label, keeps: false });
    const now = JSON.stringify([sight.place, sight.beside]);
    rests = now === last && !sight.isLoading ? rests + 1 : 0;
    if (sight.isBelowDialog) await page.goBack(); // a hint that comes by itself
    if (rests > 1 && isRight(sight)) return sight;
    if (sight.isLoading) end = Date.now() + waitsMs;
    if (Date.now() > end) throw new Error(JSON.stringify({ ...sight, beside: sight.beside.slice(0, 300) }));
    last = now;
  }
}

/** What a walk has been to, and what went wrong. */
interface Walk {
  rows: Set<string>;
  faults: string[];
}

/** Taps the labels of all rows, and below each those that come with it. `above` are the rows of the labels on the way. */
async function tapAll(page: Page, walk: Walk, way: string, above: string[], first?: Sight): Promise<void> {
  for (let sight = first; ; sight = undefined) {
    const { rows } = sight ?? (await lookUntil(page, noLabel, ({ beside }) => beside !== ""));
    const next = rows.find(({ row }) => !walk.rows.has(row) && !above.includes(row));
    if (!next) return;
    walk.rows.add(next.row);
    for (const [index, text] of next.labels.entries()) {
      if (index > 5 && index < next.labels.length - 2) continue; // one league is like another
      const wayOn = `${way} > ${text}`;
      try {
        const shown = await tapLabel(page, { row: next.row, index });
        await tapAll(page, walk, wayOn, [...above, ...rows.map(({ row }) => row)], shown);
      } catch (error) {
        walk.faults.push(`${wayOn}: ${error}`);
      }
    }
  }
}

/** Gives what the page shows then. */
async function tapLabel(page: Page, label: Label): Promise<Sight> {
  const before = await lookUntil(page, label, ({ isChosen, place }) => isChosen || place !== null);
  if (before.isChosen) return before;
  const { beside } = await page.evaluate(lookAt, { ...label, keeps: true });
  await page.touchscreen.tap(before.place!.x, before.place!.y);
  await lookUntil(page, label, ({ isChosen }) => isChosen);
  return lookUntil(page, label, (sight) => sight.isNew || sight.beside !== beside, showingMs);
}

beforeEach(async () => {
  await demo("reset");
  await skipToHour(23);
});

/** One that is over, and about which much was written: its page has every tab. */
async function fullMatch(path: string): Promise<number> {
  const matches = await askBackend<{ id: number; show: string; planCnt: number }[]>(path);
  const isOver = ({ show }: { show: string }) => show === "完";
  return matches.filter(isOver).sort((one, other) => other.planCnt - one.planCnt)[0]!.id;
}

/** Opens one place after the other, and gives what went wrong there. */
async function walkThrough(page: Page, ...places: string[]): Promise<string[]> {
  const faults: string[] = [];
  page.on("console", (line) => ["error", "warning"].includes(line.type()) && faults.push(line.text()));
  page.on("pageerror", (error) => faults.push(String(error)));
  await page.addStyleTag({ content: "[aria-label=新消息] { display: none }" }); // it comes unasked, over any label
  const mainTabs = "首页,比赛,发现,消息,我的";
  for (const place of places) {
    const isMain = place === "/home";
    await follow(page, place);
    if (isMain) await page.locator("[aria-current=page]", { hasText: "首页" }).waitFor();
    else await seePage(page, place.split("?")[0]!);
    const walk = { rows: new Set(isMain ? [] : [mainTabs]), faults };
    const least = walk.rows.size;
    await tapAll(page, walk, place, []);
    if (walk.rows.size === least) faults.push(`${place} has no labels`);
  }
  return faults;
}

const options = { timeout: 300_000 };

test("on the main pages every label shows something else", options, async () => {
  expect(await walkThrough(await openApp(), "/home")).toEqual([]);
});

test("so it does about a match, and among the experts", options, async () => {
  const football = await fullMatch("/match/app-fb-do/matchAll");
  const basketball = await fullMatch("/basketball/app-bb-do/matchAll");
  const places = [
    `/competition/competitiondetail?id=${football}`,
    `/competition/basketballDetail?id=${basketball}`,
    "/expert/detail?id=1009",
    "/expert/expertrank",
  ];
  expect(await walkThrough(await openApp(), ...places)).toEqual([]);
});

test("in the data centre", options, async () => {
  expect(await walkThrough(await openApp(), "/data")).toEqual([]);
});

test("and for what belongs to the user", options, async () => {
  const page = await openApp("/mine");
  await signIn(page, regular);
  expect(await walkThrough(page, "/my/order", "/my/focus", "/my/coupons", "/match/filter")).toEqual([]);
});
