import { expect, test, vi } from "vitest";
import { openController } from "../../kit/testing/open_controller.ts";
import { joinLine } from "../waiting_line.ts";
import { GiftEffects } from "./gift_effects.ts";
import { LiveGiftModel } from "./gift_models.ts";

const given = (name: string, isOwn = false) => ({
  gift: LiveGiftModel.create({ name }),
  userName: "",
  userLogo: "",
  count: 1,
  isOwn,
});

test("of many gifts at once one shows after the other: the newest, and one's own", async () => {
  vi.useFakeTimers();
  const effects = openController(new GiftEffects());
  const seen: string[] = [];
  effects.subscribe("", () => seen.push(effects.current?.gift.name ?? "-"));
  for (const name of ["a", "own", "b", "c", "d", "e"]) effects.add(given(name, name === "own"));
  await vi.advanceTimersByTimeAsync(0);
  effects.finish(effects.current!); // its animation has ended
  await vi.advanceTimersByTimeAsync(299);
  expect(seen).toEqual(["a", "-"]);
  await vi.advanceTimersByTimeAsync(20_000);
  expect(seen.filter((name) => name !== "-")).toEqual(["a", "own", "d", "e"]);
});

test("a line of nothing but one's own lets the oldest go", () => {
  const rules = { most: 2, stays: () => true };
  expect(["a", "b", "c"].reduce<string[]>((line, entry) => joinLine(line, entry, rules), [])).toEqual([
    "b",
    "c",
  ]);
});
