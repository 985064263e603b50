/*
 * Checks that useKeyedTabs follows the open page by its key, not its place, as the list changes
 * between renders.
 */
import { act, renderHook } from "@testing-library/react";
import { expect, test } from "vitest";
import { useKeyedTabs } from "./keyed_tabs.ts";

test("the page in sight stays when others come or go, and the first takes the place of one that has gone", () => {
  const tabs = renderHook((keys: number[]) => useKeyedTabs(keys), { initialProps: [1, 2, 3] });
  const show = (...keys: number[]) => {
    tabs.rerender(keys);
    return keys[tabs.result.current.index];
  };
  act(() => tabs.result.current.select(1));
  // Key 2 moves from index 1 to 0, then to 2; once it is gone, index 0 gives 4.
  expect([show(1, 2, 3), show(2, 3), show(4, 3, 2), show(4, 3)]).toEqual([2, 2, 2, 4]);
});
