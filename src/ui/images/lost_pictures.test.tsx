/*
 * Plays a host that fails, falls silent or comes back, and checks when pictures arrive and how
 * many requests this costs. Each request goes through `ask`, which notes its time: those of the
 * <img>s by way of `load`, those made out of sight by way of the faked `Image` and `fetch`. The
 * faked `PerformanceObserver` hears from `fetch` what has arrived. `passTo` moves the clock and
 * lets the <img>s load in between.
 */
import { act, cleanup, fireEvent, render } from "@testing-library/react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { NextTry } from "../../core/net/next_try.ts";
import { accept, unreachable } from "../../core/testing/fake_backend.ts";
import type { Disposable } from "../../kit/disposable.ts";
import { Emitter } from "../../kit/emitter.ts";
import { PartOfPage } from "../../kit/sight.tsx";
import { AppImage } from "./app_image.tsx";

const host = "https://own.com/";
/** The second from which on the host answers. Before, a request fails at once, or never ends. */
let wellFrom: number;
let isSilent: boolean;
/** When it was asked for something, and when each picture came. */
let asked: number[];
let came: Map<string, number>;
/** In whose place the browser has kept a page. */
let spoilt: Set<string>;
/** The host forbids to keep its pictures, and Chromium doesn't tell when one has come. */
let isUnheard: boolean;

const now = () => Date.now() / 1_000;

function ask(address: string): boolean {
  asked.push(now());
  const isThere = now() >= wellFrom && !address.includes("gone");
  if (isThere) came.set(address, now());
  return isThere;
}

/** What a browser brings of it: from what it has kept, if it can. */
const bring = (address: string) => !spoilt.has(address) && (came.has(address) || ask(address));

beforeEach(() => {
  vi.useFakeTimers({ now: 0 });
  vi.spyOn(Math, "random").mockReturnValue(0);
  [wellFrom, isSilent, asked, came, spoilt, isUnheard] = [0, false, [], new Map(), new Set(), false];
  vi.stubGlobal(
    "Image",
    class {
      onload = () => {};
      onerror = () => {};
      set src(address: string) {
        // An aborted request sets an empty address, which must fail at once: with a silent host
        // nothing else ends the wait.
        if (address === "") this.onerror();
        else if (bring(address)) queueMicrotask(this.onload);
        else if (!isSilent) queueMicrotask(this.onerror);
      }
    },
  );
  const arrivals = new Emitter<string>();
  vi.stubGlobal("fetch", async (address: string, { cache, signal }: RequestInit) => {
    expect(cache).toBe("reload");
    ask(address);
    if (now() < wellFrom)
      await new Promise((_, fail) => (isSilent ? signal!.addEventListener("abort", fail) : fail()));
    // Reached for a picture that is gone, too, as `fetch` also resolves when the host answers with
    // an error.
    spoilt.delete(address);
    if (!isUnheard) queueMicrotask(() => arrivals.emit(address));
  });
  vi.stubGlobal(
    "PerformanceObserver",
    class {
      private listening: Disposable | undefined;
      constructor(private readonly hear: (entries: object) => void) {}
      observe() {
        this.listening = arrivals.on((arrived) =>
          this.hear({ getEntriesByName: (name: string) => (name === arrived ? [{}] : []) }),
        );
      }
      disconnect() {
        this.listening?.dispose();
      }
    },
  );
});
afterEach(() => vi.unstubAllGlobals());

/** Opens a page with these pictures. */
const show = (...names: string[]) =>
  render(
    <PartOfPage isShown>
      {names.map((name) => (
        <AppImage key={name} src={host + name} width={40} />
      ))}
    </PartOfPage>,
  );

/** What a browser does for each <img> that gets an address. */
function load(): void {
  for (const image of document.querySelectorAll("img")) {
    const { src } = image;
    // An <img> asks once for each address it gets. Its placeholder is noted as well, so a picture
    // that returns after it is asked for again.
    if (image.dataset.seen === src) continue;
    image.dataset.seen = src;
    if (src.startsWith(host)) fireEvent[bring(src) ? "load" : "error"](image);
  }
}

async function passTo(second: number): Promise<void> {
  // For a second that has already come, as in `passTo(0)`, the <img>s load once and the clock
  // stands still.
  for (load(); now() < second; load()) await act(() => vi.advanceTimersByTimeAsync(500));
}

function bringList(): void {
  const load = new NextTry();
  for (const reply of [unreachable, accept()]) load.end(reply);
}

interface Failure {
  /** So many pictures exist, and so many don't. */
  lost: number;
  gone: number;
  /** When the host answers again. */
  well: number;
  isSilent?: boolean;
  isUnheard?: boolean;
  /** When a list comes that got lost, too, or another picture. */
  list?: number;
  other?: number;
  /** When the pictures come. */
  back?: number;
  /** How often the host is asked in the first and in the tenth minute. */
  minutes: [number, number];
}

// With nothing else to prompt them, looks fall at seconds 5, 15, 45, 75 and so on, hence the
// values of `back`. In the last case 406 is 100 first requests, 300 at second 5, where each
// picture costs three (picture, reload, picture), and two looks at three pictures.
test.each<[string, Failure]>([
  ["of a moment", { lost: 3, gone: 16, well: 1, back: 5, minutes: [124, 6] }],
  [
    "of a host that lets none be kept",
    { lost: 20, gone: 0, well: 3, isUnheard: true, back: 5, minutes: [40, 0] },
  ],
  ["of ten seconds", { lost: 20, gone: 6, well: 10, back: 15, minutes: [120, 6] }],
  ["without an answer", { lost: 20, gone: 6, well: 60, isSilent: true, back: 75, minutes: [55, 6] }],
  ["of three minutes", { lost: 20, gone: 6, well: 180, back: 195, minutes: [84, 6] }],
  ["that lists had, too", { lost: 3, gone: 100, well: 180, list: 182, back: 182, minutes: [315, 6] }],
  [
    "of nine minutes that lists had, too",
    { lost: 3, gone: 10, well: 560, list: 562, back: 562, minutes: [45, 39] },
  ],
  ["until another one comes", { lost: 20, gone: 100, well: 180, other: 182, back: 182, minutes: [366, 6] }],
  ["that never ends", { lost: 0, gone: 100, well: 0, minutes: [406, 6] }],
])("pictures come by themselves after a failure %s", async (_, failure) => {
  const { lost, gone, list, other, back, minutes } = failure;
  wellFrom = failure.well;
  isSilent = failure.isSilent ?? false;
  isUnheard = failure.isUnheard ?? false;
  const count = lost + gone;
  // With 6 of 26 gone, these are 0, 5, 9, 13, 18 and 22.
  const isGone = (at: number) => (at * gone) % count < gone; // the first, and so on evenly
  show(...Array.from({ length: count }, (_, at) => (isGone(at) ? "gone" : "lost") + at));
  await passTo(list ?? other ?? 0);
  if (list) act(bringList);
  if (other) show("other");
  await passTo(600);
  // All that come must do so within the same second.
  expect([...new Set([...came.values()].map(Math.floor))]).toEqual(back ? [back] : []);
  expect([0, 540].map((from) => asked.filter((at) => at >= from && at < from + 60).length)).toEqual(minutes);
});

test("a picture that is gone isn't shown in vain whenever a list comes back, and soon isn't asked for any more", async () => {
  const names = Array.from({ length: 100 }, (_, at) => `gone${at}`);
  show(...names);
  for (let minute = 1; minute <= 10; minute++) {
    await passTo(minute * 60);
    // The first look uses one of the `manyChances`, the lists of the first three minutes use the
    // rest. After that only the looks at three pictures remain.
    act(bringList);
    expect(document.querySelector(`img[src^="${host}"]`)).toBeNull();
  }
  expect(asked.filter((at) => at >= 540).length).toBeLessThan(10);
});

test("a row that comes back knows that its picture is gone", () => {
  const rows = (...names: string[]) =>
    names.map((name) => <AppImage key={name} src={host + name} width={40} />);
  const { rerender } = render(rows("gone1", "gone2"));
  load();
  // gone1 still waits, so the failures of this host aren't forgotten.
  rerender(rows("gone1"));
  rerender(rows("gone1", "gone2"));
  load();
  expect(asked).toHaveLength(2);
});

test.each([
  ["", false],
  [", also of a host that lets none be kept", true],
])("a picture comes in whose place the browser has kept a page%s", async (_, letsNoneBeKept) => {
  isUnheard = letsNoneBeKept;
  // The <img> and the look at second 5 both fail without reaching the host; only the reload that
  // follows replaces the page.
  spoilt.add(`${host}portrait`);
  show("portrait");
  await passTo(10);
  expect([...came]).toEqual([[`${host}portrait`, 5]]);
  expect(document.querySelector(`img[src="${host}portrait"]`)).not.toBeNull();
});

test("who opens another page with a picture that got lost needn't wait", async () => {
  wellFrom = 8;
  show("portrait");
  await passTo(9);
  // The last failure, at second 5, is older than this page, so the picture is asked for at once
  // and not at second 15.
  show("portrait");
  await passTo(10);
  expect(came.get(`${host}portrait`)).toBe(9);
});

test("who comes back to a picture that got lost needn't wait", () => {
  wellFrom = 1;
  show("portrait");
  load();
  // Nobody waits any more, so the failure is forgotten and the next <img> asks by itself.
  cleanup();
  wellFrom = 0;
  show("portrait");
  load();
  expect(came.get(`${host}portrait`)).toBe(0);
});

test("pictures that got lost for seconds don't wait behind those that have been gone for long", async () => {
  show("seen", ...Array.from({ length: 14 }, (_, at) => `gone${at}`));
  await passTo(100);
  wellFrom = 112;
  show("cover1", "cover2");
  await passTo(107);
  // This gives all others one more chance at second 107, in vain. By the look at 115 both covers
  // and two of the gone have failed twice, the rest three times, so cover1 is among the three
  // asked for and brings cover2 along.
  show("seen"); // which the browser remembers
  await passTo(120);
  expect([...came.values()].map(Math.floor)).toEqual([0, 115, 115]);
});

test("pictures that got lost for minutes have their turn among those that are gone", async () => {
  wellFrom = 400;
  show("cover1", "cover2");
  await passTo(200);
  // The covers have reached `manyFailures` by now. Without that cap they would stay behind these
  // newer ones until those had failed as often.
  show(...Array.from({ length: 14 }, (_, at) => `gone${at}`));
  await passTo(800);
  expect([...came.keys()]).toEqual([`${host}cover1`, `${host}cover2`]);
});
