/*
 * Covers the fallback of `LaunchImages` from a stored file to the bare address, with stubs for
 * `fetch` and `Image`.
 */
import { expect, test, vi } from "vitest";
import { areOnPhone } from "./launch_choice.ts";
import { LaunchImages } from "./launch_images.ts";

test("a picture whose host lets nobody read it is shown from its address, while that can be had", async () => {
  const [advert, gone] = ["https://own.com/advert.png", "https://own.com/gone.png"];
  let isThere = true;
  vi.stubGlobal("fetch", async () => Promise.reject(new TypeError("Failed to fetch")));
  vi.stubGlobal(
    "Image",
    class {
      src = "";
      async decode() {
        // `decode` decides whether an address can be shown: `gone` never can, `advert` only while
        // `isThere` holds.
        if (!isThere || this.src === gone) throw new Error("no picture");
      }
    },
  );
  await LaunchImages.keep("adverts", [advert, gone]);
  expect([areOnPhone("adverts", [advert]), areOnPhone("adverts", [gone])]).toEqual([true, false]);
  expect(await LaunchImages.find("adverts", advert)).toBe(advert);
  // The address is still stored, but `find` tries it again each time and so gives null now.
  isThere = false;
  expect(await LaunchImages.find("adverts", advert)).toBeNull();
});
