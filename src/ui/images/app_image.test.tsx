import { act, cleanup, fireEvent, render } from "@testing-library/react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { AppImage } from "./app_image.tsx";

const addresses = ["a", "b", "c"].map((name) => `https://own.com/${name}.png`);
/** What the host answers; null when it can't be reached. */
let answer: { status: number } | null;
const fetch = vi.fn(async () => answer ?? Promise.reject(new TypeError("Failed to fetch")));

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(Math, "random").mockReturnValue(0);
  vi.stubGlobal("fetch", fetch.mockClear());
});
afterEach(() => vi.unstubAllGlobals());

const show = () => render(addresses.map((src) => <AppImage key={src} src={src} width={40} />));
/** Those that are asked for, and not a placeholder in their place. */
const asked = () => [...document.querySelectorAll("img")].filter(({ src }) => addresses.includes(src));
const loseThem = () => {
  for (const picture of asked()) fireEvent.error(picture);
};
const pass = (seconds: number) => act(() => vi.advanceTimersByTimeAsync(seconds * 1_000));

test("pictures that got lost are asked for again when their host answers, which one request finds out", async () => {
  answer = null;
  show();
  loseThem();
  await pass(200);
  expect([asked().length, fetch.mock.calls.length]).toEqual([0, 7]);
  answer = { status: 502 };
  await pass(60);
  expect(asked()).toEqual([]);
  answer = { status: 0 }; // of another host, which keeps it to itself
  await pass(60);
  expect(asked()).toHaveLength(3);
  for (const picture of asked()) fireEvent.load(picture);
});

test("a picture that is gone costs nothing after a few tries, also when one comes back to it", async () => {
  answer = { status: 404 };
  show();
  for (const _ of [1, 2, 3]) {
    loseThem();
    await pass(10);
  }
  cleanup();
  fetch.mockClear();
  show();
  await pass(1_000);
  expect([asked(), fetch.mock.calls, vi.getTimerCount()]).toEqual([[], [], 0]);
});
