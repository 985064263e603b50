/*
 * Shows three pictures of one host on a fake clock and checks which addresses their <img>s hold
 * while the host has none or some of them. What happens to the <img>s is fired by hand, as in
 * `loseThem`, whereas the faked `Image` answers the requests made out of sight and notes them in
 * `looks`. It goes by `there`, which must be set before time passes.
 */
import { act, cleanup, fireEvent, render } from "@testing-library/react";
import { afterEach, beforeEach, expect, test, vi } from "vitest";
import { AppImage } from "./app_image.tsx";

const addresses = ["a", "b", "c"].map((name) => `https://own.com/${name}.png`);
/** Which of them the host has. */
let there: readonly string[];
/** Those that were asked for by themselves, to see whether the host is back. */
let looks: string[];

beforeEach(() => {
  vi.useFakeTimers();
  vi.spyOn(Math, "random").mockReturnValue(0);
  looks = [];
  vi.stubGlobal(
    "Image",
    class {
      onload = () => {};
      onerror = () => {};
      /**
       * The handler is picked when the address is set, so both must be assigned before it.
       */
      set src(address: string) {
        if (address !== "") looks.push(address);
        queueMicrotask(there.includes(address) ? this.onload : this.onerror);
      }
    },
  );
});
afterEach(() => vi.unstubAllGlobals());

const show = () => render(addresses.map((src) => <AppImage key={src} src={src} width={40} />));
/** Those that are asked for, and not a placeholder in their place. */
const asked = () => [...document.querySelectorAll("img")].filter(({ src }) => addresses.includes(src));
const loseThem = () => {
  for (const picture of asked()) fireEvent.error(picture);
};
const pass = (seconds: number) => act(() => vi.advanceTimersByTimeAsync(seconds * 1_000));

test("pictures that got lost are asked for again when one of them comes, and one that is gone costs next to nothing", async () => {
  const [gone, ...lost] = addresses;
  there = [];
  show();
  loseThem();
  await pass(200);
  expect([asked().length, looks.length]).toEqual([0, 7]);
  there = lost;
  await pass(80);
  expect(asked()).toHaveLength(3);
  for (const picture of asked()) fireEvent[picture.src === gone ? "error" : "load"](picture);
  // Emptied, so that the count below covers only the last 600 seconds.
  looks = [];
  await pass(600);
  expect(asked().map(({ src }) => src)).toEqual(lost);
  expect(looks).toEqual(Array(17).fill(gone));
});

test("who comes back to a picture that got lost needn't wait", async () => {
  there = [];
  show();
  loseThem();
  expect(asked()).toEqual([]);
  // Once nobody waits for a picture of this host, all its failures are forgotten.
  cleanup();
  show();
  expect(asked()).toHaveLength(3);
});
